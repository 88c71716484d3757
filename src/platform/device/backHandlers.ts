import type { Off } from '../types';

type Handler = () => boolean;

/** The newest handler is asked first; one that answers false passes the press on. */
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
    press: () => newestFirst.some(({ handler }) => handler()),
  };
}
