import { listeners } from '../listeners';
import type { Network, NetworkState } from './types';

const subscribers = listeners<[NetworkState]>();
let state: NetworkState = { connected: true, reachable: null };

/** Sets the network state for the code under test. */
export function setNetwork(reachable: boolean | null) {
  state = { connected: reachable !== false, reachable };
  subscribers.tell(state);
}

export const network: Network = {
  start: () => () => {},
  current: () => state,
  query: async () => state,
  noteAnswer: () => {},
  subscribe: subscribers.add,
};
