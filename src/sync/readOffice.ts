import { getWithAccessToken } from '@/foundation/office/apiClient';
import { network } from '@/platform/network';

/**
 * The JSON of one page or count. A sync reads thousands of them: once the services can't be reached, the
 * rest fail at once instead of each waiting for its time limit.
 */
export async function readOffice<Answer>(url: string, signal?: AbortSignal): Promise<Answer> {
  signal?.throwIfAborted();
  if (network.current()?.reachable === false) throw 'Offline';
  return (await getWithAccessToken(url, undefined, { signal })).json();
}
