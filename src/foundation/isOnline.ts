import { network } from '@/platform/network';

/** Whether the office can be asked, as far as the device knows. */
export const isOnline = (): boolean => {
  const { connected, reachable } = network.current();
  return connected && reachable !== false;
};
