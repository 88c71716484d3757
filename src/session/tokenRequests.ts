import { logError } from '@/foundation/logger';
import { requireHost } from '@/foundation/office/apiClient';
import { getAuthDomain } from '@/foundation/office/remoteConfig';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';
import { settings } from '@/platform/settings';
import type { TokenReply } from './records';

/** The credentials of a log-in: a password, the refresh token of an earlier log-in, or a single-sign-on ID token. */
export type TokenRequest = { ck: string } & (
  | { username: string; password: string }
  | { username: string; refresh_token: string }
  | { email: string; id_token: string }
);

const TIME_LIMIT_MS = 30_000;

/** `URLSearchParams` escapes the values: a password may contain "&" or "+". */
async function postForm(url: string, fields: Record<string, string>): Promise<Response> {
  requireHost(url);
  return fetch(url, {
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    body: new URLSearchParams(fields).toString(),
    signal: AbortSignal.timeout(TIME_LIMIT_MS),
  });
}

/** Replaces the JSON parser's error, whose message would quote the body and so put tokens into the log. */
const readReply = async (response: Response): Promise<TokenReply> => {
  const reply = await response.json().catch(() => null);
  if (!reply) throw new Error(`Status ${response.status} without an answer`);
  return reply;
};

/** Resolves with the service's reply, including a refusal; undefined after a network or server error. */
export async function requestTokens(request: TokenRequest): Promise<TokenReply | undefined> {
  const address = 'id_token' in request ? `${settings.singleSignOn}/apple` : `${getAuthDomain()}/authorize`;
  try {
    const response = await postForm(address, request);
    // A 5xx must not be reported as a wrong password.
    if (response.status >= 500) throw new Error(`Status ${response.status}`);
    return await readReply(response);
  } catch (error) {
    const operation = 'refresh_token' in request ? 'processBioMetricLogin' : 'processLogin';
    logError(`${operation} api call error => ${error}`);
    return undefined;
  }
}

/** Exchanges the refresh token for new tokens. `status` is absent when the request got no usable response. */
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
