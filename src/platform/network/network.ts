import { listeners } from '../listeners';
import type { Off } from '../types';
import type { Network, NetworkState } from './types';

/** Whether the device has a network connection. That does not mean that the services can be reached. */
interface Connection {
  isConnected(): boolean;
  onChange(listener: (connected: boolean) => void): Off;
}

/** A ping that takes longer is given up. */
const SLOWEST_MS = 10_000;

/** `ping` fails when the services do not answer, also when it is aborted at its time limit. */
export function createNetwork(connection: Connection, ping: (signal: AbortSignal) => Promise<void>): Network {
  const subscribers = listeners<[NetworkState]>();
  let state: NetworkState = { connected: connection.isConnected(), reachable: null };
  let timeoutMs = 3000;
  /** Raises the time limit of the next pings after a late answer. */
  let patienceMs = 0;
  let running: Promise<NetworkState> | undefined;
  // Counts changes of the connection: the result of a ping that was sent before one is ignored.
  let changes = 0;
  let otherAnswers = 0;

  const settle = (connected: boolean, reachable: boolean | null) => {
    if (connected === state.connected && reachable === state.reachable) return;
    state = { connected, reachable };
    subscribers.tell(state);
  };

  /**
   * Whether a ping is answered in time. On a slow connection a late answer still proves one, and the next pings get more
   * time: else the app would stay offline there.
   */
  const answers = () => {
    const began = Date.now();
    const before = changes;
    const abort = new AbortController();
    const end = setTimeout(() => abort.abort(), SLOWEST_MS);
    return new Promise<boolean>((resolve) => {
      const limit = setTimeout(() => resolve(false), Math.max(timeoutMs, patienceMs));
      ping(abort.signal)
        .then(
          () => {
            patienceMs = Math.min(Math.max(2 * (Date.now() - began), patienceMs / 2), SLOWEST_MS);
            resolve(true);
            if (before === changes) settle(true, true);
          },
          () => resolve(false),
        )
        .finally(() => {
          clearTimeout(limit);
          clearTimeout(end);
        });
    });
  };

  const check = async () => {
    const before = changes;
    const answersBefore = otherAnswers;
    // On a slow connection the ping can time out while other requests are answered.
    const reachable = (await answers()) || otherAnswers > answersBefore;
    if (before !== changes) return running ?? state;
    running = undefined;
    // an answer proves a connection, whatever the device says
    settle(reachable || connection.isConnected(), reachable);
    return state;
  };

  const query = () => {
    running ??= check();
    return running;
  };

  return {
    start(options) {
      timeoutMs = options.timeoutMs;
      const timer = setInterval(query, options.intervalMs);
      const off = connection.onChange((connected) => {
        changes += 1;
        running = undefined;
        settle(connected, connected ? state.reachable : false);
        if (connected) void query();
      });
      void query();
      return () => {
        clearInterval(timer);
        off();
      };
    },
    current: () => state,
    query,
    noteAnswer() {
      if (!connection.isConnected()) return;
      otherAnswers += 1;
      settle(true, true);
    },
    subscribe: subscribers.add,
  };
}
