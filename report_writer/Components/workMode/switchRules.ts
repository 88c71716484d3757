import { listeners } from '@/platform/listeners';
import { network } from '@/platform/network';
import { notices } from '@/platform/notices';

/** `WorkModeSwitch` in a header asks `WorkModePrompts` to open the network modal. */
export const switchRequests = listeners<[]>();

interface Situation {
  /** Absent until it is known. */
  isConnected: boolean | undefined;
  isOnline: boolean;
  isOnOverview: boolean;
}

/** A lost connection is announced on every screen, one that is back only on the overview. */
export const opensByItself = ({ isConnected, isOnline, isOnOverview }: Situation): boolean =>
  isConnected !== undefined && isConnected !== isOnline && (!isConnected || isOnOverview);

export async function hasInternet(): Promise<boolean> {
  const { connected, reachable } = await network.query();
  return connected && reachable === true;
}

/** Tells the inspector when there is none. */
export async function requireInternet(): Promise<boolean> {
  const isThere = await hasInternet();
  if (!isThere)
    notices.alert('Attention!', 'Unable to switch to online mode as the internet is currently unavailable.');
  return isThere;
}
