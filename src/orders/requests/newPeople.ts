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

/** With the phone's texts of somebody who was chosen from the lists, unless the office has him in its own. */
async function completed<Person extends ContactRequest | null | undefined>(
  kind: keyof typeof FIND,
  person: Person,
): Promise<Person> {
  if (!person?.id || isWhole(person)) return person;
  const [row] = await FIND[kind](person.id);
  if (!row || (await lookAtOffice(kind, person.id)).is === 'there') return person;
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
