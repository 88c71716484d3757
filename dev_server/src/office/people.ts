import type { Call, Record_, Value } from '../contract.ts';
import { write } from './endpoint.ts';
import { fieldsIn, flag, named, text } from './values.ts';

export type PersonKind = 'client' | 'agent';

/** Fields that a person on an order brings, with the other names that some requests use. */
const spellings: Record<string, string[]> = {
  first: ['first', 'firstName'],
  last: ['last', 'lastName'],
  display: ['display'],
  email: ['email'],
  mobilePhone: ['mobilePhone', 'phone'],
  mobilePhone2: ['mobilePhone2'],
  mobilePhone3: ['mobilePhone3'],
  workPhone: ['workPhone'],
  homePhone: ['homePhone'],
};

/** Taken from a client only; for an agent they are ignored. */
const clientTexts = ['addressLine1', 'addressLine2', 'city', 'zip', 'notes'];

const displayName = ({ display, first, last }: Record_) =>
  text(display) || [text(first), text(last)].filter(Boolean).join(' ');

/** Stores a new person under the id that the device gave, if it gave one. */
const create = ({ store, company, user, clock }: Call, kind: PersonKind, values: Record_): Record_ =>
  store.insert(kind, company, {
    ...values,
    display: displayName(values),
    office: user.office ?? null,
    createdAt: clock.now(),
  });

/**
 * The UUID of the person in an order request. A known person is updated from the request, an unknown one is created;
 * null when the request names nobody.
 */
export function personOfOrder(call: Call, kind: PersonKind, person: Record_): Value {
  const said: Record_ = {};
  for (const [field, names] of Object.entries(spellings)) {
    const value = names.map((name) => text(person[name])).find(Boolean);
    if (value) said[field] = value;
  }
  if (kind === 'client') {
    for (const field of clientTexts) if (text(person[field])) said[field] = text(person[field]);
    if (Number(person.stateId)) said.stateId = Number(person.stateId);
  }
  const id = text(person.id).toLowerCase();
  const known = named(call.store, kind, call.company, id);
  if (!known && !Object.keys(said).length) return null;
  if (text(person.sendSMS)) said.sendSMS = flag(person.sendSMS);
  const stored = known
    ? call.store.update(kind, call.company, String(known.id), said)
    : create(call, kind, id ? { ...said, id } : said);
  return stored?.id ?? null;
}

const add = (kind: PersonKind) => (call: Call) => {
  const { store, company, body } = call;
  const values = fieldsIn(kind, body);
  const id = text(body.id).toLowerCase();
  const known = named(store, kind, company, id);
  const stored = known
    ? store.update(kind, company, String(known.id), values)
    : create(call, kind, id ? { ...values, id } : values);
  return call.answer(kind, String(stored?.id));
};

const change =
  (kind: PersonKind) =>
  ({ store, company, params, body, answer }: Call) => {
    const known = named(store, kind, company, params.id);
    if (!known) return { error: `This ${kind} does not exist` };
    const values = fieldsIn(kind, body);
    if ('display' in values) values.display = displayName({ ...known, ...values });
    store.update(kind, company, String(known.id), values);
    return answer(kind, String(known.id));
  };

export const peopleEndpoints = [
  write('POST', '/client', add('client')),
  write('PUT', '/client/{id}', change('client')),
  write('POST', '/agent', add('agent')),
  write('PUT', '/agent/{id}', change('agent')),
  write('DELETE', '/agent/{id}', ({ store, company, params }) => {
    const known = named(store, 'agent', company, params.id);
    if (known) store.update('agent', company, String(known.id), { isActive: false });
    return { message: 'The agent was removed' };
  }),
];
