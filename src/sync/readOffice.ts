import { getWithAccessToken, OfficeRequestError } from '@/foundation/office/apiClient';
import { readText } from '@/foundation/readText';
import { getAccessToken } from '@/foundation/storage/sessionGetters';
import { type SilenceWatch, watchSilence } from '@/foundation/watchSilence';
import { network } from '@/platform/network';

const MOST_UNANSWERED = 5;

/** Consecutive reads without a response, per pull (keyed by its signal). */
const unanswered = new WeakMap<AbortSignal, number>();

/** Per pull too: reading and unsealing the stored token takes about as long as a request. */
const tokens = new WeakMap<AbortSignal, string>();

const SILENCE_LIMIT_MS = 60_000;

/** The time limits of the requests under way, per pull. */
const limits = new WeakMap<AbortSignal, Set<SilenceWatch>>();

/**
 * Ends a request when nothing was heard for a minute. A byte of any request of the pull counts for all that are under
 * way: on a slow line they wait for each other.
 */
async function withLimit<T>(
  pull: AbortSignal,
  request: (signal: AbortSignal, hear: () => void) => Promise<T>,
): Promise<T> {
  const all = limits.get(pull) ?? new Set();
  limits.set(pull, all);
  const own = watchSilence(SILENCE_LIMIT_MS, pull);
  all.add(own);
  try {
    return await request(own.signal, () => {
      for (const limit of all) limit.hear();
    });
  } finally {
    own.end();
    all.delete(own);
  }
}

/** With the pull's token; after a refusal once more, if the stored one has been renewed meanwhile. */
async function get(url: string, pull: AbortSignal, signal: AbortSignal): Promise<Response> {
  const token = tokens.get(pull) ?? (await getAccessToken());
  tokens.set(pull, token);
  try {
    return await getWithAccessToken(url, undefined, { signal, token, hasOwnLimit: true });
  } catch (error) {
    const isRefused = error instanceof OfficeRequestError && (error.status === 401 || error.status === 403);
    const stored = isRefused ? await getAccessToken() : token;
    if (stored === token) throw error;
    tokens.set(pull, stored);
    return get(url, pull, signal);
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
    return await withLimit(signal, async (limited, hear) => {
      const response = await get(url, signal, limited);
      unanswered.delete(signal);
      return JSON.parse(await readText(response, hear));
    });
  } catch (error) {
    if (error instanceof OfficeRequestError) unanswered.set(signal, error.status ? 0 : missed() + 1);
    throw error;
  }
}
