import { isValidEmail, isValidURLReg, isValidUrl } from '@/foundation/format/checks';
import { type BODY_KEYS, OTHER_PHONES, type PersonValues, type TextKey } from './personValues';

type Input = 'text' | 'phone' | 'email' | 'url';

export const personFields = {
  display: { label: 'Display Name' },
  first: { label: 'First Name' },
  last: { label: 'Last Name' },
  mobilePhone: { label: 'Mobile Phone', input: 'phone' },
  mobilePhone2: { label: 'Mobile Phone 2', input: 'phone' },
  mobilePhone3: { label: 'Mobile Phone 3', input: 'phone' },
  homePhone: { label: 'Home Phone', input: 'phone' },
  homeFax: { label: 'Home Fax', input: 'phone' },
  workPhone: { label: 'Work Phone', input: 'phone' },
  workFax: { label: 'Work Fax', input: 'phone' },
  email: { label: 'Email', input: 'email' },
  addressLine1: { label: 'Street Address' },
  addressLine2: { label: 'Apartment, Suite, Floor' },
  city: { label: 'City' },
  zip: { label: 'Zip' },
  url: { label: 'Client Website', input: 'url' },
  websiteUrl: { label: 'Agent Website', input: 'url' },
  notes: { label: 'Notes' },
} satisfies { [Key in TextKey]?: { label: string; input?: Input } };

export type FieldKey = keyof typeof personFields;
/** A text field, or a group of controls. */
export type FormPart = FieldKey | 'mobilePhones' | 'address' | 'birthday' | 'agency';

const website = (values: PersonValues) => values.url || values.websiteUrl;

/** Each is true when the values fail it. `start` is what the form opened with. */
const faults = {
  noFirst: ({ first }) => !first,
  noLast: ({ last }) => !last,
  noEmail: ({ email }) => !email,
  badEmail: ({ email }) => email !== '' && !isValidEmail(email),
  noPhone: ({ mobilePhone }) => !mobilePhone,
  // A stored number is valid whatever its form.
  shortPhone: ({ mobilePhone: phone }, start) =>
    phone !== '' && phone !== start.mobilePhone && phone.replace(/\D/g, '').length < 10,
  noContact: ({ email, mobilePhone }) => !email && !mobilePhone,
  badDay: ({ birthdayDay }) => birthdayDay < 0 || birthdayDay > 31,
  badMonth: ({ birthdayMonth }) => birthdayMonth < 0 || birthdayMonth > 12,
  noWebAddress: (values) => website(values) !== '' && !isValidURLReg(website(values)),
  // An edit must accept what the create form has accepted.
  noUrl: (values) =>
    website(values) !== '' && !isValidURLReg(website(values)) && !isValidUrl(website(values)),
} satisfies Record<string, (values: PersonValues, start: PersonValues) => boolean>;

/** The message of each check, in the order in which they are tried. */
type Checks = { [Fault in keyof typeof faults]?: string };

export interface PersonForm {
  body: keyof typeof BODY_KEYS;
  parts: readonly FormPart[];
  checks: Checks;
  /** Of a new person. */
  sendSMS: boolean;
  addPhoneLabel: string;
  apartmentLabel: string;
  placeholder?: string;
}

const contactChecks = {
  noContact: 'Either an email or phone is required to save a contact.',
  badEmail: 'Please enter valid email.',
  shortPhone: 'Please enter valid mobile phone',
};

const createChecks: Checks = {
  noFirst: 'Please enter first name',
  noLast: 'Please enter last name',
  noEmail: 'Please enter email',
  badEmail: 'Please enter valid email',
  noPhone: 'Please enter mobile phone',
  shortPhone: 'Please enter valid mobile phone',
  badDay: 'Please enter valid birth day',
  badMonth: 'Please enter valid birth month',
  noWebAddress: 'Please enter valid website url',
};

const editChecks: Checks = {
  noFirst: 'Invalid first name',
  noLast: 'Invalid last name',
  noEmail: 'Invalid email',
  badEmail: 'Invalid email',
  noPhone: 'Please enter mobile phone',
  shortPhone: 'Invalid mobile phone',
  badDay: 'Invalid birth day',
  badMonth: 'Invalid birth month',
  noUrl: 'Invalid website url',
};

const apartmentLabel = 'Apartment, Suite, FLoor';
const contact = {
  body: 'contact',
  parts: ['first', 'last', 'mobilePhones', 'email', 'address', 'notes'],
  sendSMS: false,
  addPhoneLabel: 'Add Phone',
  apartmentLabel,
  placeholder: '---',
} as const;

const sharedParts = [
  'display',
  'first',
  'last',
  'mobilePhones',
  ...OTHER_PHONES,
  'email',
  'address',
  'birthday',
] as const;
const person = { sendSMS: true, addPhoneLabel: 'Add Mobile Phone' };
const agent = { ...person, body: 'agent', parts: [...sharedParts, 'websiteUrl', 'agency', 'notes'] } as const;
const client = { ...person, body: 'client', parts: [...sharedParts, 'url', 'notes'] } as const;

export const personForms = {
  orderAgent: {
    ...contact,
    checks: { noFirst: createChecks.noFirst, noLast: createChecks.noLast, ...contactChecks },
  },
  orderClient: { ...contact, checks: { noFirst: createChecks.noFirst, ...contactChecks } },
  createAgent: { ...agent, checks: createChecks, apartmentLabel: personFields.addressLine2.label },
  createClient: {
    ...client,
    checks: { ...createChecks, shortPhone: createChecks.noPhone },
    apartmentLabel: personFields.addressLine2.label,
  },
  editAgent: { ...agent, checks: editChecks, apartmentLabel },
  editClient: { ...client, checks: editChecks, apartmentLabel },
} satisfies Record<string, PersonForm>;

/** The message of the first check that fails. */
export const validation = (
  { checks }: PersonForm,
  values: PersonValues,
  start: PersonValues,
): string | undefined =>
  Object.entries(checks).find(([fault]) => faults[fault as keyof Checks](values, start))?.[1];
