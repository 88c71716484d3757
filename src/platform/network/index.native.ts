import { addEventListener, configure } from '@react-native-community/netinfo';
import { createNetwork } from './network';
import { ping } from './ping';

// The package's own reachability test would send requests to another company's server.
configure({ reachabilityShouldRun: () => false });

let connected = true;

export const network = createNetwork(
  {
    isConnected: () => connected,
    onChange: (listener) =>
      addEventListener((state) => {
        const now = state.isConnected ?? connected;
        if (now === connected) return;
        connected = now;
        listener(now);
      }),
  },
  ping,
);
