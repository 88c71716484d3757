import type { Journal, Record_ } from './contract.ts';

const kept = 2000;

export function createJournal(): Journal {
  const entries = new Map<string, Record_[]>();
  const listeners = new Set<(entry: Record_) => void>();
  return {
    add(kind, entry) {
      const list = entries.get(kind) ?? [];
      list.push(entry);
      if (list.length > kept) list.shift();
      entries.set(kind, list);
      if (kind === 'push') for (const listener of listeners) listener(entry);
    },
    list: (kind) => [...(entries.get(kind) ?? [])],
    clear: () => entries.clear(),
    subscribe(_kind, listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}
