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

/** What the app's state shows of people: the lists from which they are chosen, and for whom an order was started. */
type Shown = Record<'clientsList' | 'agentsList', { data: readonly ContactRequest[] }> & {
  createOrder: { filledData: { STARTED_FOR?: ContactRequest } };
};

/** `takeHandOver` may have made his two names of a display name, and the office has neither: so both go, or none. */
function changedSinceStart(startedFor: ContactRequest, texts: ContactRequest): ContactRequest {
  const changed = changedTexts(startedFor, texts);
  const isRenamed = 'first' in changed || 'last' in changed;
  return isRenamed ? { ...changed, first: texts.first, last: texts.last } : changed;
}

/**
 * The office takes over all that an order says of its people, and what the phone's lists say of them may be older. So of
 * those who were chosen from a list, the request says only what the user has changed there: a sync may have brought a
 * newer row since. The same holds for the one for whom the order was started from another page, whether the phone has
 * him or not. `loaded` is an edit's order, whose people stay as they are. Those whom the user has left alone since an
 * `earlier` press go as they went then: he may have changed them in another order meanwhile.
 */
export async function withChosenPeople<Request extends CreateOrderRequestType>(
  request: Request,
  { clientsList, agentsList, createOrder }: Shown,
  loaded?: CreateOrderRequestType,
  earlier?: SentPeople,
): Promise<Request> {
  const chosen: People = {};
  const waiting = await allWaitingOrders();
  const startedFor = loaded ? undefined : createOrder.filledData.STARTED_FOR;
  for (const role of PEOPLE) {
    const person = request[role];
    if (!person?.id || person.id === loaded?.[role]?.id) continue;
    if (JSON.stringify(person) === JSON.stringify(earlier?.entered[role])) {
      chosen[role] = earlier?.sent[role];
      continue;
    }
    const { id } = person;
    if (id === startedFor?.id) {
      chosen[role] = { ...saidOf(id, waiting), ...changedSinceStart(startedFor, textsOf(person)), id };
      continue;
    }
    const [find, { data }] =
      role === 'client' ? [fetchLocalClientById, clientsList] : [fetchAgentById, agentsList];
    const [row] = await find(id);
    if (!row) continue;
    const seen = { ...row, ...data.find((listed) => listed.id === id) };
    chosen[role] = { ...saidOf(id, waiting), ...changedTexts(seen, textsOf(person)), id };
  }
  return { ...request, ...chosen };
}
