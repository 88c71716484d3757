/** Several orders that wait may name one person, of whom the phone has one row. */
import type { Tx } from '@/database/db';
import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchLocalClientById } from '@/database/tables/clientTable';
import type { ContactRequest } from '@/orders/requests/orderBody';
import { takeBackPerson } from './offlineOrderParts';
import { PEOPLE, type Values } from './orderFields';
import { allWaitingOrders, followPeople, storeWaitingOrder, type WaitingOrder } from './waitingOrder';

/** What these orders say of somebody. The phone's list shows it, but the office may not know it, or him. */
export const saidOf = (id: string, waiting: readonly WaitingOrder[]): ContactRequest =>
  Object.assign(
    {},
    ...waiting.flatMap(({ changes }) =>
      PEOPLE.map((role) => changes[role]?.after[role]).filter((person) => person?.id === id),
    ),
  );

/** The rows of the people whom an order names, with those that it has noted before. */
export async function notePeople({ changes, people }: WaitingOrder, tx: Tx): Promise<WaitingOrder['people']> {
  const noted = { ...people };
  for (const role of PEOPLE) {
    const id = changes[role]?.after[role]?.id;
    if (id && !(id in noted))
      noted[id] = (await (role === 'client' ? fetchLocalClientById : fetchAgentById)(id, tx))[0] ?? null;
  }
  return noted;
}

/**
 * Gives the people of an order back the texts that it has replaced, as far as no other order that waits says them. `now`
 * is what the order says instead.
 */
export async function takeBackPeople(
  { orderUUID, changes, people }: WaitingOrder,
  tx: Tx,
  now?: WaitingOrder,
): Promise<void> {
  const others = (await allWaitingOrders(tx)).filter((each) => each.orderUUID !== orderUUID);
  for (const role of PEOPLE) {
    const after = changes[role]?.after[role];
    if (!after?.id) continue;
    const seen = changes[role]?.before?.[role];
    const isNamed = now?.changes[role]?.after[role]?.id === after.id;
    const before = seen?.id === after.id ? seen : !isNamed && people?.[after.id];
    if (before) await takeBackPerson(role, { ...before, ...saidOf(after.id, others) }, after, tx);
  }
}

/** Leaves the office its people, as `followPeople` does. To be called before the order's rows are written. */
export async function leaveReplaced(record: WaitingOrder, office: Values, tx: Tx): Promise<WaitingOrder> {
  const followed = followPeople(record, office);
  if (followed !== record) await takeBackPeople(record, tx, followed);
  return followed;
}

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
      const noted = record.people?.[id];
      if (isAtOffice && noted) record.people = { ...record.people, [id]: { ...noted, ...texts } };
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
