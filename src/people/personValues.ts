import { YES } from '@/foundation/constants/appConstants';
import type { PersonRecord } from './personRequests';

export const MOBILE_PHONES = ['mobilePhone', 'mobilePhone2', 'mobilePhone3'] as const;
export const OTHER_PHONES = ['homePhone', 'homeFax', 'workPhone', 'workFax'] as const;
export const ADDRESS = ['addressLine1', 'addressLine2', 'city', 'zip', 'stateId'] as const;
const PHONES = [...MOBILE_PHONES, ...OTHER_PHONES];
const TEXTS = [
  ...(['first', 'last', 'display', 'email', 'addressLine1', 'addressLine2', 'city', 'zip'] as const),
  ...(['url', 'websiteUrl', 'notes', 'alertText'] as const),
  ...PHONES,
];

export type TextKey = (typeof TEXTS)[number];

/** What a person form holds, under the names that the office uses. Numbers are 0 when not set. */
export interface PersonValues extends Record<TextKey, string> {
  sendSMS: boolean;
  stateId: number;
  birthdayDay: number;
  birthdayMonth: number;
  /** Absent while none is chosen: the office then keeps the agency that it has. */
  agencyId?: number;
}

/** A client or an agent from the office, the phone or an order's draft, whose flag may be "Yes" or "No". */
export type PersonData = {
  [Field in Exclude<keyof PersonRecord, 'sendSMS' | 'state'>]?: PersonRecord[Field] | null;
} & { sendSMS?: unknown; state?: { intId?: number } | null };

/** Only the known keys: a caller's own fields never reach a request. */
export const valuesOf = (person: PersonData = {}): PersonValues => ({
  ...(Object.fromEntries(TEXTS.map((key) => [key, person[key] ?? ''])) as Record<TextKey, string>),
  sendSMS: person.sendSMS === true || person.sendSMS === 1 || person.sendSMS === YES,
  stateId: person.stateId ?? person.state?.intId ?? 0,
  birthdayDay: person.birthdayDay ?? 0,
  birthdayMonth: person.birthdayMonth ?? 0,
});

/** A display name that is the first and the last name changes with them. */
export function withDisplayName(
  changes: Partial<PersonValues>,
  values: PersonValues,
  start: PersonValues,
): Partial<PersonValues> {
  const follows = start.display && [start, values].every((person) => person.display === fullName(person));
  return follows ? { display: fullName({ ...values, ...changes }), ...changes } : changes;
}

/** A number that the mask did not shape, such as a foreign one, keeps its plus and its extension. */
const unmasked = (phone: string) => (/^[\d\s()-]*$/.test(phone) ? phone.replace(/\D/g, '') : phone);

/** The values as they are sent. What the user has not touched stays as it was loaded. */
export function toSend(values: PersonValues, start: PersonValues): PersonValues {
  const sent = { ...values };
  for (const key of PHONES) if (values[key] !== start[key]) sent[key] = unmasked(values[key]);
  if (values.url !== start.url) sent.url = values.url.toLowerCase();
  return sent;
}

const SHARED_KEYS = [
  ...(['first', 'last', 'display', ...MOBILE_PHONES, 'sendSMS', ...OTHER_PHONES, 'email'] as const),
  ...([...ADDRESS, 'birthdayDay', 'birthdayMonth'] as const),
];

/** The keys of each body, in their order. */
export const BODY_KEYS = {
  client: [...SHARED_KEYS, 'url', 'notes'],
  agent: [...SHARED_KEYS, 'websiteUrl', 'agencyId', 'notes', 'alertText'],
  contact: ['first', 'last', ...MOBILE_PHONES, 'sendSMS', 'email', ...ADDRESS, 'notes'],
} as const;

type Body<Kind extends keyof typeof BODY_KEYS> = { id?: string } & Pick<
  PersonValues,
  (typeof BODY_KEYS)[Kind][number]
>;
export type PersonBody = Body<'agent'> | Body<'client'>;
/** What the forms inside an order hand back. */
export type ContactFormResult = Body<'contact'>;

/** Without an id it is that of a new person. */
export const bodyOf = <Kind extends keyof typeof BODY_KEYS>(
  kind: Kind,
  values: PersonValues,
  id?: string | null,
) =>
  Object.fromEntries(
    [['id', id || undefined], ...BODY_KEYS[kind].map((key) => [key, values[key]])].filter(
      ([, value]) => value !== undefined,
    ),
  ) as Body<Kind>;

/** The body that changes some fields of an agent and keeps the others. */
export const agentUpdateOf = (record: PersonData, changes: Partial<PersonValues>) =>
  bodyOf('agent', { ...valuesOf(record), ...changes }, record.id);

export const fullName = ({ first, last }: Pick<PersonData, 'first' | 'last'>): string =>
  [first, last].filter(Boolean).join(' ');

/** What a person is called. A company may have only a display name. */
export const nameOf = (person: Pick<PersonData, 'first' | 'last' | 'display'>): string =>
  fullName(person) || person.display || '';
