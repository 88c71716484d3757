import type { Off } from '../types';

/** `reachable` is null until the first ping has an answer. */
export interface NetworkState {
  connected: boolean;
  reachable: boolean | null;
}

export interface Network {
  /** Starts the regular pings. */
  start(options: { timeoutMs: number; intervalMs: number }): Off;
  current(): NetworkState;
  /** One fresh check. */
  query(): Promise<NetworkState>;
  /** A service has answered a request, which counts like an answered ping. */
  noteAnswer(): void;
  subscribe(listener: (state: NetworkState) => void): Off;
}
