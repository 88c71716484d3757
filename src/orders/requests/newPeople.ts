import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchLocalClientById } from '@/database/tables/clientTable';
import { lookAtOffice } from './lookAtOffice';
import type { ContactRequest, CreateOrderRequestType } from './orderBody';

const FIND = { agent: fetchAgentById, client: fetchLocalClientById };

/** What a form gives of everybody who was typed in. */
const TYPED = ['first', 'last', 'email', 'mobilePhone'];

/** Of somebody from the phone's lists, a request has only what was changed. The office's own answer has a `display`. */
const isWhole = (person: ContactRequest) =>
  Boolean(person.display) || TYPED.every((field) => field in person);

/** The order goes without an answer: an office whose list of people fails all day would get none. */
const SECOND_LOOK_MS = 10_000;

/** No answer counts as "no", after which the phone's texts replace the office's, which may be newer: so it asks twice. */
async function isAtOffice(kind: keyof typeof FIND, id: string): Promise<boolean> {
  const first = await lookAtOffice(kind, id);
  if (first.is !== 'unknown') return first.is === 'there';
  return (await lookAtOffice(kind, id, { signal: AbortSignal.timeout(SECOND_LOOK_MS) })).is === 'there';
}

/** With the phone's texts of somebody who was chosen from the lists, unless the office has him in its own. */
async function completed<Person extends ContactRequest | null | undefined>(
  kind: keyof typeof FIND,
  person: Person,
): Promise<Person> {
  if (!person?.id || isWhole(person)) return person;
  const [row] = await FIND[kind](person.id);
  if (!row || (await isAtOffice(kind, person.id))) return person;
  const { first, last, display, email, mobilePhone, mobilePhone2, mobilePhone3, sendSMS } = row;
  const said = Object.fromEntries(Object.entries(person).filter(([, value]) => value));
  return { first, last, display, email, mobilePhone, mobilePhone2, mobilePhone3, sendSMS, ...said } as Person;
}

/**
 * Somebody from the phone's lists goes with his UUID and what the user has changed. The office leaves out one whom it does
 * not know: he was typed for another order, which has not arrived. So he goes with all of his texts.
 */
export async function withNewPeople<Request extends CreateOrderRequestType>(
  request: Request,
): Promise<Request> {
  const [client, buyersAgent, sellersAgent] = await Promise.all([
    completed('client', request.client),
    completed('agent', request.buyersAgent),
    completed('agent', request.sellersAgent),
  ]);
  return { ...request, client, buyersAgent, sellersAgent };
}
