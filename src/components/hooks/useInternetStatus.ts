import { useSyncExternalStore } from 'react';
import { network } from '@/platform/network';

const isReachable = () => network.current().reachable;

/** Whether the services can be reached; null until the first check has ended. */
export const useInternetStatus = () => ({
  online: useSyncExternalStore(network.subscribe, isReachable, isReachable),
});
