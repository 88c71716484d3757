import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchLocalClientById } from '@/database/tables/clientTable';
import { changedTexts, PEOPLE } from '@/orders/offline/orderFields';
import { saidOf } from '@/orders/offline/sharedPeople';
import { allWaitingOrders } from '@/orders/offline/waitingOrder';
import type { ContactRequest, CreateOrderRequestType } from '@/orders/requests/orderBody';

/** Of an agent who was only chosen, the draft has no texts. */
const textsOf = (person: ContactRequest): ContactRequest =>
  person.first || person.last ? person : { sendSMS: person.sendSMS };

/** The lists from which people are chosen, as the app's state has them. */
type Lists = Record<'clientsList' | 'agentsList', { data: readonly ContactRequest[] }>;

/**
 * The office takes over all that an order says of its people, and what the phone's lists say of them may be older. So of
 * those who were chosen from a list, the request says only what the user has changed there: a sync may have brought a
 * newer row since. `loaded` is an edit's order, whose people stay as they are.
 */
export async function withChosenPeople<Request extends CreateOrderRequestType>(
  request: Request,
  { clientsList, agentsList }: Lists,
  loaded?: CreateOrderRequestType,
): Promise<Request> {
  const chosen: Partial<Record<(typeof PEOPLE)[number], ContactRequest>> = {};
  const waiting = await allWaitingOrders();
  for (const role of PEOPLE) {
    const person = request[role];
    if (!person?.id || person.id === loaded?.[role]?.id) continue;
    const { id } = person;
    const [find, { data }] =
      role === 'client' ? [fetchLocalClientById, clientsList] : [fetchAgentById, agentsList];
    const [row] = await find(id);
    if (!row) continue;
    const seen = { ...row, ...data.find((listed) => listed.id === id) };
    chosen[role] = { ...saidOf(id, waiting), ...changedTexts(seen, textsOf(person)), id };
  }
  return { ...request, ...chosen };
}
