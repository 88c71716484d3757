import type { Tx } from '@/database/db';
import type { ContactRequest } from '@/orders/requests/orderBody';
import { PEOPLE } from './orderFields';
import { allWaitingOrders, storeWaitingOrder, type WaitingOrder } from './waitingOrder';

/**
 * The user has changed these texts of a person: that is newer than what his waiting orders say there, and would be
 * undone by them. `isAtOffice`: the office has them already.
 */
export async function renewPerson(
  id: string,
  texts: ContactRequest,
  tx: Tx,
  { isAtOffice = false } = {},
): Promise<void> {
  for (const record of await allWaitingOrders(tx))
    for (const role of PEOPLE) {
      const change = record.changes[role];
      const said = change?.after[role];
      if (!change || said?.id !== id) continue;
      const newer = Object.fromEntries(Object.entries(texts).filter(([key]) => key in said));
      const before = change.before?.[role];
      record.changes[role] = {
        before: isAtOffice && before?.id === id ? { [role]: { ...before, ...newer } } : change.before,
        after: { [role]: { ...said, ...newer } },
      };
      await storeWaitingOrder(record, tx);
    }
}

/** For an order that is entered on the phone: several that wait may name one person, and the last word on him counts. */
export async function renewPeopleOf({ changes }: WaitingOrder, tx: Tx): Promise<void> {
  for (const role of PEOPLE) {
    const person = changes[role]?.after[role];
    if (person?.id) await renewPerson(person.id, person, tx);
  }
}
