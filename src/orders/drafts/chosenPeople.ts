import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchLocalClientById } from '@/database/tables/clientTable';
import { changedTexts, PEOPLE } from '@/orders/offline/orderFields';
import { allWaitingOrders, type WaitingOrder } from '@/orders/offline/waitingOrder';
import type { ContactRequest, CreateOrderRequestType } from '@/orders/requests/orderBody';

/** Of an agent who was only chosen, the draft has no texts. */
const textsOf = (person: ContactRequest): ContactRequest =>
  person.first || person.last ? person : { sendSMS: person.sendSMS };

/** Whether somebody was typed for an order that still waits: then the office may not know him. */
const isTypedIn = (waiting: readonly WaitingOrder[], id: string): boolean =>
  waiting.some(({ changes }) =>
    PEOPLE.some((role) => {
      const said = changes[role]?.after[role];
      return said?.id === id && Boolean(said.first);
    }),
  );

/**
 * The office takes over all that an order says of its people, and what the phone's lists say of them may be older. So of
 * those who were chosen from a list, the request says only what the user has changed. `loaded` is an edit's order, whose
 * people stay as they are.
 */
export async function withChosenPeople<Request extends CreateOrderRequestType>(
  request: Request,
  loaded?: CreateOrderRequestType,
): Promise<Request> {
  const chosen: Partial<Record<(typeof PEOPLE)[number], ContactRequest>> = {};
  const waiting = await allWaitingOrders();
  for (const role of PEOPLE) {
    const person = request[role];
    if (!person?.id || person.id === loaded?.[role]?.id) continue;
    const { id } = person;
    const [known] = await (role === 'client' ? fetchLocalClientById : fetchAgentById)(id);
    if (!known) continue;
    const { first, last, display, email, mobilePhone, sendSMS } = known;
    chosen[role] = isTypedIn(waiting, id)
      ? { first, last, display, email, mobilePhone, sendSMS, ...textsOf(person), id }
      : { ...changedTexts(known, textsOf(person)), id };
  }
  return { ...request, ...chosen };
}
