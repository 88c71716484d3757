import { addEventListener, configure } from '@react-native-community/netinfo';
import { createNetwork } from './network';
import { ping } from './ping';

// its own reachability test would ask a foreign address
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
