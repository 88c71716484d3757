import type { Off } from './types';

/** The subscribers of an event. `tell` calls them in the order in which they were added. */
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
