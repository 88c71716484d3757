import { expect, it } from 'vitest';
import { personForms, validation } from './personForms';
import { birthdateOf, initialsOf, webAddressOf } from './personTexts';
import { agentUpdateOf, bodyOf, type PersonValues, toSend, valuesOf, withDisplayName } from './personValues';

/** A user mends one fault after the other; each step leaves the next one. */
const entries: Partial<PersonValues>[] = [
  { birthdayDay: 32, birthdayMonth: 13, url: 'a b', websiteUrl: 'a b' },
  { first: ' ' },
  { last: 'Lee' },
  { email: 'ann@' },
  { email: 'ann@example.com' },
  { mobilePhone: '(512) 555-010' },
  { mobilePhone: '(512) 555-0100' },
  { birthdayDay: 31 },
  { birthdayMonth: 2 },
  { url: 'example.com', websiteUrl: 'example.com' },
];
const please = (texts: string) => texts.split(', ').map((text) => `Please enter ${text}`);
const invalid = (texts: string) => texts.split(', ').map((text) => `Invalid ${text}`);
const contact = [
  'Either an email or phone is required to save a contact.',
  ...please('valid email., valid mobile phone'),
];
const create = (phone: string) =>
  please(
    `first name, last name, email, valid email, ${phone}, valid birth day, valid birth month, valid website url`,
  );
const edit = [
  ...invalid('first name, last name, email'),
  ...please('mobile phone'),
  ...invalid('mobile phone, birth day, birth month, website url'),
];

const SHARED =
  'first last display mobilePhone mobilePhone2 mobilePhone3 sendSMS homePhone homeFax workPhone workFax email addressLine1 addressLine2 city zip stateId birthdayDay birthdayMonth';
const CONTACT =
  'first last mobilePhone mobilePhone2 mobilePhone3 sendSMS email addressLine1 addressLine2 city zip stateId notes';

it.each([
  ['orderAgent', [...please('first name, last name'), ...contact], CONTACT],
  ['orderClient', [...please('first name'), ...contact], CONTACT],
  ['createAgent', create('mobile phone, valid mobile phone'), `${SHARED} websiteUrl notes alertText`],
  ['createClient', create('mobile phone'), `${SHARED} url notes`],
  ['editAgent', edit, `${SHARED} websiteUrl notes alertText`],
  ['editClient', edit, `${SHARED} url notes`],
] as const)('%s checks in its order and sends its keys', (name, messages, keys) => {
  const form = personForms[name];
  const values = valuesOf();
  const said = entries.map((entry) => validation(form, Object.assign(values, entry), valuesOf()));
  expect([...new Set(said.filter(Boolean))]).toEqual(messages);
  expect(said.at(-1)).toBeUndefined();
  expect(Object.keys(bodyOf(form.body, values)).join(' ')).toBe(keys);
});

it('sends what was not touched as it was loaded, and a typed phone as its digits', () => {
  const start = valuesOf({
    ...{ first: 'Ann', last: 'Lee', email: 'ann@example.com', url: 'example.com/Ann', state: { intId: 44 } },
    ...{ mobilePhone: '555-0100', homePhone: '+1 (512) 555-0188', workPhone: '+44 20 7946 0000' },
  });
  expect(validation(personForms.editClient, start, start)).toBeUndefined();
  expect(toSend(start, start)).toEqual({ ...start, stateId: 44 });
  const typed = {
    ...start,
    homePhone: '(512) 555-0189',
    workPhone: '+44 20 7946 0001',
    url: 'Example.com',
    websiteUrl: 'Example.com',
  };
  expect(toSend(typed, start)).toEqual({ ...typed, homePhone: '5125550189', url: 'example.com' });
});

it('reads the flag for text messages in each of its forms', () => {
  const flags = [true, 1, 'Yes', false, 0, 'No', undefined].map((sendSMS) => valuesOf({ sendSMS }).sendSMS);
  expect(flags).toEqual([true, true, true, false, false, false, false]);
});

it('changes some fields of an agent and keeps the others, the agency by leaving it out', () => {
  const body = agentUpdateOf(
    { id: 'a', first: 'Ann', alertText: 'Call', agencyId: 3, city: 'Waco' },
    { city: 'Austin' },
  );
  expect(body).toMatchObject({ id: 'a', first: 'Ann', alertText: 'Call', city: 'Austin' });
  expect(body).not.toHaveProperty('agencyId');
});

it('writes initials, birthdays and web addresses', () => {
  expect([{ first: 'Mary Ann', last: 'de Vries' }, { first: 'john' }, {}].map(initialsOf)).toEqual([
    'MV',
    'J',
    '',
  ]);
  expect([31, 12, 0].map((birthdayDay) => birthdateOf({ birthdayDay, birthdayMonth: 4 }))).toEqual([
    'April, 31st',
    'April, 12th',
    '',
  ]);
  expect(['example.com:8080', 'HTTP://a.example', 'javascript:alert(1)'].map(webAddressOf)).toEqual([
    'https://example.com:8080',
    'HTTP://a.example',
    'https://javascript:alert(1)',
  ]);
});

it('changes a display name that is the first and last name with them, and leaves another one', () => {
  const after = (person: object, ...entered: object[]) => {
    const start = valuesOf(person);
    const values = { ...start };
    for (const changes of entered) Object.assign(values, withDisplayName(changes, values, start));
    return values.display;
  };
  const ann = { first: 'Ann', last: 'Lee', display: 'Ann Lee' };
  expect(after(ann, { last: '' }, { last: 'Li' })).toBe('Ann Li');
  expect(after(ann, { display: 'Annie' }, { last: 'Li' })).toBe('Annie');
  expect(after({ ...ann, display: 'Lee & Co' }, { last: 'Li' })).toBe('Lee & Co');
  expect(after({}, { first: 'Ann' })).toBe('');
});
