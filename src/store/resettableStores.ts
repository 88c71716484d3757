import { useSyncExternalStore } from 'react';
import { listeners } from '@/platform/listeners';

type Change<State> = Partial<State> | ((state: State) => Partial<State>);

interface LocalStore<State> {
  /** The whole state; the component is drawn again at every change. */
  (): State;
  getState(): State;
  setState(change: Change<State>): void;
}

const resets: (() => void)[] = [];

/** Makes a small store for a few screens, from a function that gives its first state with its actions. */
export function create<State extends object>(
  initialise: (set: LocalStore<State>['setState'], get: () => State) => State,
): LocalStore<State> {
  const changes = listeners();
  const get = () => state;
  const replace = (next: State) => {
    state = next;
    changes.tell();
  };
  const set = (change: Change<State>) =>
    replace({ ...state, ...(typeof change === 'function' ? change(state) : change) });

  const first = initialise(set, get);
  let state = first;
  resets.push(() => replace(first));
  return Object.assign(() => useSyncExternalStore(changes.add, get, get), { getState: get, setState: set });
}

/** Brings every local store back to its first state, in the order in which they were made. */
export function resetAllLocalStores(): void {
  for (const reset of resets) reset();
}
