import { logError } from '@/foundation/logger';
import { getAuthDomain } from '@/foundation/office/remoteConfig';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';
import { settings } from '@/platform/settings';
import type { TokenReply } from './records';

/**
 * The form with which a user asks for tokens: with the password, with the token of an earlier log-in, or with
 * the identity that another provider confirms.
 */
export type TokenRequest = { ck: string } & (
  | { username: string; password: string }
  | { username: string; refresh_token: string }
  | { email: string; id_token: string }
);

const TIME_LIMIT_MS = 30_000;

/** Any character may stand in a value. */
const postForm = (url: string, fields: Record<string, string>): Promise<Response> =>
  fetch(url, {
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    body: new URLSearchParams(fields).toString(),
    signal: AbortSignal.timeout(TIME_LIMIT_MS),
  });

/** The parser's own complaint would quote what the service sent, tokens among it. */
const readReply = async (response: Response): Promise<TokenReply> => {
  const reply = await response.json().catch(() => null);
  if (!reply) throw new Error(`Status ${response.status} without an answer`);
  return reply;
};

/** Gives the service's answer, a refusal too; nothing when it could not answer. */
export async function requestTokens(request: TokenRequest): Promise<TokenReply | undefined> {
  const address = 'id_token' in request ? `${settings.singleSignOn}/apple` : `${getAuthDomain()}/authorize`;
  try {
    const response = await postForm(address, request);
    // a broken service says nothing about the password
    if (response.status >= 500) throw new Error(`Status ${response.status}`);
    return await readReply(response);
  } catch (error) {
    const operation = 'refresh_token' in request ? 'processBioMetricLogin' : 'processLogin';
    logError(`${operation} api call error => ${error}`);
    return undefined;
  }
}

/** New tokens for those of the running session. `status` is missing when there was no answer. */
export async function renewToken(refreshToken: string): Promise<{ status?: number; reply?: TokenReply }> {
  try {
    const form = { ck: await getCompanyKey(), refresh_token: refreshToken };
    const response = await postForm(`${getAuthDomain()}/authorize`, form);
    const { status } = response;
    return status === 200 ? { status, reply: await readReply(response) } : { status };
  } catch (error) {
    logError(`renewToken api call error => ${error}`);
    return {};
  }
}
