import { getWithAccessToken, OfficeRequestError } from '@/foundation/office/apiClient';
import { getAccessToken } from '@/foundation/storage/sessionGetters';
import { network } from '@/platform/network';

const MOST_UNANSWERED = 5;

/** Consecutive reads without a response, per pull (keyed by its signal). */
const unanswered = new WeakMap<AbortSignal, number>();

/** Per pull too: reading and unsealing the stored token takes about as long as a request. */
const tokens = new WeakMap<AbortSignal, string>();

/** With the pull's token; after a refusal once more, if the stored one has been renewed meanwhile. */
async function get(url: string, signal: AbortSignal): Promise<Response> {
  const token = tokens.get(signal) ?? (await getAccessToken());
  tokens.set(signal, token);
  try {
    return await getWithAccessToken(url, undefined, { signal, token });
  } catch (error) {
    const isRefused = error instanceof OfficeRequestError && (error.status === 401 || error.status === 403);
    const stored = isRefused ? await getAccessToken() : token;
    if (stored === token) throw error;
    tokens.set(signal, stored);
    return get(url, signal);
  }
}

/**
 * The JSON of one page or count. A sync reads thousands of them: once the device is disconnected or the office has
 * stopped answering, the rest fail at once instead of each waiting for its time limit. The ping is not consulted,
 * since on a slow line the sync's own requests starve it.
 */
export async function readOffice(url: string, signal: AbortSignal): Promise<unknown> {
  signal.throwIfAborted();
  const missed = () => unanswered.get(signal) ?? 0;
  if (!network.current().connected || missed() >= MOST_UNANSWERED) throw 'Offline';
  try {
    const response = await get(url, signal);
    unanswered.delete(signal);
    return await response.json();
  } catch (error) {
    if (error instanceof OfficeRequestError) unanswered.set(signal, error.status ? 0 : missed() + 1);
    throw error;
  }
}
