import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchLocalClientById } from '@/database/tables/clientTable';
import { changedTexts, PEOPLE } from '@/orders/offline/orderFields';
import { saidOf } from '@/orders/offline/sharedPeople';
import { allWaitingOrders } from '@/orders/offline/waitingOrder';
import type { ContactRequest, CreateOrderRequestType } from '@/orders/requests/orderBody';

/** Of an agent who was only chosen, the draft has no texts. */
const textsOf = (person: ContactRequest): ContactRequest =>
  person.first || person.last ? person : { sendSMS: person.sendSMS };

type People = Partial<Record<(typeof PEOPLE)[number], ContactRequest | null>>;
/** The people of a booking without an answer: as the draft had them, and as they were sent. */
export interface SentPeople {
  entered: People;
  sent: People;
}

const peopleOf = ({ client, buyersAgent, sellersAgent }: People): People => ({
  client,
  buyersAgent,
  sellersAgent,
});
export const sentPeople = (entered: People, sent: People): SentPeople => ({
  entered: peopleOf(entered),
  sent: peopleOf(sent),
});

/** The lists from which people are chosen, as the app's state has them. */
type Lists = Record<'clientsList' | 'agentsList', { data: readonly ContactRequest[] }>;

/**
 * The office takes over all that an order says of its people, and what the phone's lists say of them may be older. So of
 * those who were chosen from a list, the request says only what the user has changed there: a sync may have brought a
 * newer row since. `loaded` is an edit's order, whose people stay as they are. Those whom the user has left alone since
 * an `earlier` press go as they went then: he may have changed them in another order meanwhile.
 */
export async function withChosenPeople<Request extends CreateOrderRequestType>(
  request: Request,
  { clientsList, agentsList }: Lists,
  loaded?: CreateOrderRequestType,
  earlier?: SentPeople,
): Promise<Request> {
  const chosen: People = {};
  const waiting = await allWaitingOrders();
  for (const role of PEOPLE) {
    const person = request[role];
    if (!person?.id || person.id === loaded?.[role]?.id) continue;
    if (JSON.stringify(person) === JSON.stringify(earlier?.entered[role])) {
      chosen[role] = earlier?.sent[role];
      continue;
    }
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
