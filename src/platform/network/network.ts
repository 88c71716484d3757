import { listeners } from '../listeners';
import type { Off } from '../types';
import type { Network, NetworkState } from './types';

/** Whether the device has a network connection. That does not mean that the services can be reached. */
interface Connection {
  isConnected(): boolean;
  onChange(listener: (connected: boolean) => void): Off;
}

/** `ping` fails when the services do not answer, also when it is aborted at its time limit. */
export function createNetwork(connection: Connection, ping: (signal: AbortSignal) => Promise<void>): Network {
  const subscribers = listeners<[NetworkState]>();
  let state: NetworkState = { connected: connection.isConnected(), reachable: null };
  let timeoutMs = 3000;
  let running: Promise<NetworkState> | undefined;
  // Counts changes of the connection: the result of a ping that was sent before one is ignored.
  let changes = 0;
  let otherAnswers = 0;

  const settle = (connected: boolean, reachable: boolean | null) => {
    if (connected === state.connected && reachable === state.reachable) return;
    state = { connected, reachable };
    subscribers.tell(state);
  };

  const answers = async () => {
    const abort = new AbortController();
    const timer = setTimeout(() => abort.abort(), timeoutMs);
    try {
      await ping(abort.signal);
      return true;
    } catch {
      return false;
    } finally {
      clearTimeout(timer);
    }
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
