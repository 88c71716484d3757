import { expect, test } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { readAmount, typedAmount } from './amounts';
import { actionOfEmail, type EmailEvent, statusOfEmail } from './emailEvents';
import { countAlike, paidTotal } from './payments';
import { takeAddress, tickedAddresses, toggleRecipient } from './recipients';
import { readReply } from './reply';
import { downloadName } from './reportFiles';

test.each([
  ['0.50', '0.50'],
  ['1,250', '1250'],
  ['12,5', '12.5'],
  ['1,250.759', '1250.75'],
  ['.5', '0.5'],
  ['1x2.', '12'],
  ['0.00', undefined],
  ['.', undefined],
  ['1,2345', undefined],
  ['0,500', undefined],
])('typed key by key, %s is sent as %s', (keys, sent) => {
  const held = [...keys].reduce((amount, key) => typedAmount(`$${amount}${key}`) ?? amount, '');
  expect(readAmount(held)).toBe(sent);
});

test('a pasted minus is not taken, and a refund lowers what was paid', () => {
  expect(typedAmount('-50')).toBeUndefined();
  expect(
    paidTotal([
      { amountDue: 100.1 },
      { amountDue: '50' },
      { amountDue: 'x' },
      { amountDue: 30, creditBack: true },
    ]),
  ).toBe(12_010);
});

test('a colleague’s payment of the same amount does not pass for the user’s own', () => {
  const own = { amountDue: '50.00', cash: true, paymentDate: '2026-05-14 10:00:00', notes: 'deposit' };
  const listed = { amountDue: 50, cash: 'true', paymentDate: '2026-05-14 18:30:00', notes: 'deposit ' };
  const isAlike = (changes: object) => countAlike([{ ...listed, ...changes }], own) === 1;
  expect([{}, { cash: undefined }, { paymentDate: null }, { notes: undefined }].map(isAlike)).not.toContain(
    false,
  );
  const others = [
    { amountDue: 51 },
    { cash: null, check: '1' },
    { creditBack: true },
    { paymentDate: '2026-05-13 10:00:00' },
    { notes: null },
  ];
  expect(others.map(isAlike)).not.toContain(true);
});

test.each([
  [200, {}, { kind: 'answered' }],
  [200, { status: 'error', message: 'No template' }, { kind: 'refused', text: 'No template' }],
  [200, { errors: ['a', 'b'] }, { kind: 'refused', text: 'a\nb' }],
  [403, { message: 'Not yours' }, { kind: 'refused', text: 'Not yours' }],
  [200, undefined, { kind: 'unknown' }],
  [502, { error: 'Gateway' }, { kind: 'unknown' }],
])('status %s with %j is %j', (status, answer, reply) =>
  expect(readReply(status, answer)).toMatchObject(reply),
);

const now = dayjs('2025-05-07 10:00');
const sent = { Sent: true, SentUUID: ['a'], SendDateTime: '2025-05-07 14:05:00' };

test.each<[Partial<EmailEvent>, string]>([
  [{ ...sent, Read: true, schema: { Active: false } }, 'Email Event Disabled|Read|Resend'],
  [{ OnHold: true, schema: {} }, 'On Hold|Send now'],
  [{ ...sent, SentUUID: [] }, 'Not Sent|Determined at 05/07/2025|Resend'],
  [{ ...sent, Read: true, Bounce: true }, 'Sent|05/07/2025 at 2:05 pm|Resend'],
  [{ SendDateTime: null }, 'Waiting on Event|Send now'],
  [{ SendDateTime: '2025-05-09 13:15:00' }, '2 days 3h 15m |Send now'],
  [{ SendDateTime: '2025-05-08 10:05:00' }, '1 day 0h 5m |Send now'],
  [{ SendDateTime: '2025-05-07 10:45:00' }, '45m|Send now'],
  [{ SendDateTime: '2025-05-07 09:00:00' }, 'any minute now|Send now|dimmed'],
])('an e-mail with %j shows %s', (fields, shown) => {
  const event = { Id: 1, schema: { Active: true }, ...fields };
  const { chip, after } = statusOfEmail(event, now);
  const { isRead, label, isDue } = actionOfEmail(event, now);
  expect([chip, after, isRead && 'Read', label, isDue && 'dimmed'].filter(Boolean).join('|')).toBe(shown);
});

test('an address is listed and sent once', () => {
  const agent = { name: 'Kira', email: 'kira@example.com', checked: false };
  const list = toggleRecipient([agent, { ...agent }], agent.email);
  expect(takeAddress(list, 'KIRA@example.com')).toBe('Email already exist');
  expect(takeAddress(list, 'kira@example')).toBe('Incorrect email');
  expect(tickedAddresses(takeAddress(list, 'Bo@Example.com') as never)).toEqual([
    agent.email,
    'bo@example.com',
  ]);
  expect(tickedAddresses([{ email: 'a@b', checked: true }])).toBe('Invalid Email a@b');
});

test.each([
  [{ url: 'https://example.com/a/final.pdf?key=../x#top' }, 'final.pdf'],
  [{ filename: '../../office.db', url: 'https://example.com/1' }, 'office.db'],
])('%j is downloaded as %s', (file, name) => expect(downloadName({ intId: 1, ...file })).toBe(name));
