import type { Write } from '@/database/sessionWork';
import type { ContactRequest } from '@/orders/requests/orderBody';
import { PEOPLE } from './orderFields';
import { allWaitingOrders, storeWaitingOrder } from './waitingOrder';

/**
 * The user has changed these texts of a person under People: that is newer than what his waiting orders say there, and
 * would be undone by them.
 */
export const renewPerson = (id: string, texts: ContactRequest, write: Write): Promise<void> =>
  write(async (tx) => {
    for (const record of await allWaitingOrders(tx))
      for (const role of PEOPLE) {
        const change = record.changes[role];
        const said = change?.after[role];
        if (!change || said?.id !== id) continue;
        const newer = Object.fromEntries(Object.entries(texts).filter(([key]) => key in said));
        const before = change.before?.[role];
        record.changes[role] = {
          before: before?.id === id ? { [role]: { ...before, ...newer } } : change.before,
          after: { [role]: { ...said, ...newer } },
        };
        await storeWaitingOrder(record, tx);
      }
  });
