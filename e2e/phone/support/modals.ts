// Which modals are open. iOS opens one only from the page or from the newest open one; it refuses any other for good.
import { isModal } from './kinds';
import { ancestorsOf, type Layout } from './layout';
import type { System, View } from './types';

export interface Modals {
  /** From the first to the last opened. */
  open(): View[];
  isRefused(view: View): boolean;
  /** Compares with what the app draws now, and gives the modals that have opened. */
  update(layout: Layout): View[];
}

export function createModals(system: System): Modals {
  const known = new Map<View, 'open' | 'refused'>();
  const open = () => [...known].filter(([, state]) => state === 'open').map(([view]) => view);
  return {
    open,
    isRefused: (view) => known.get(view) === 'refused',
    update(layout) {
      const drawn = [...layout.boxes.keys()].filter(
        (view) => isModal(view) && view.latest.props.visible !== false,
      );
      for (const view of known.keys()) if (!drawn.includes(view)) known.delete(view);
      return drawn.filter((view) => {
        if (known.has(view)) return false;
        const opener = ancestorsOf(layout, view).find(isModal);
        const isRefused = system === 'ios' && open().at(-1) !== opener;
        known.set(view, isRefused ? 'refused' : 'open');
        return !isRefused;
      });
    },
  };
}
