import type { Off } from '../types';

type Handler = () => boolean;

/** The newest handler is called first. When it returns false, the one before it is called. */
export function backHandlers() {
  let newestFirst: { handler: Handler }[] = [];
  return {
    add(handler: Handler): Off {
      const entry = { handler };
      newestFirst = [entry, ...newestFirst];
      return () => {
        newestFirst = newestFirst.filter((other) => other !== entry);
      };
    },
    isEmpty: () => newestFirst.length === 0,
    press: () => newestFirst.some(({ handler }) => handler()),
  };
}
