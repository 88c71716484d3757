import { notices } from '@/platform/notices';
import { onDamage } from '@/platform/sqlite';
import type { Off } from '@/platform/types';
import type { AppStore } from '@/store/createStore';
import { getParamValue } from '@/store/slices';
import { startFailure } from './startFailures';

/**
 * A database may be damaged where the start does not read it. Then every sync fails, and this says why; the strip above
 * the page only offers to sync again.
 */
export function tellOfDamageAtSync(store: AppStore): Off {
  let damage: unknown;
  let known: unknown;
  const ends = [
    onDamage((error) => {
      damage = error;
    }),
    store.subscribe(() => {
      const state = getParamValue(store.getState().params.params, 'isSyncing');
      if (state === known) return;
      known = state;
      if (state !== 'failed' || !damage) return;
      const { title, text } = startFailure(damage);
      damage = undefined;
      notices.alert(title, text);
    }),
  ];
  return () => {
    for (const end of ends) end();
  };
}
