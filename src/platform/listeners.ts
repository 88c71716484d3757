import type { Off } from './types';

/** Whoever wants to hear of a change, in the order in which they asked. */
export function listeners<Args extends unknown[]>() {
  const all = new Set<{ call: (...args: Args) => void }>();
  return {
    add(call: (...args: Args) => void): Off {
      const entry = { call };
      all.add(entry);
      return () => {
        all.delete(entry);
      };
    },
    tell(...args: Args) {
      for (const { call } of [...all]) call(...args);
    },
  };
}
