import { expect, it } from 'vitest';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { bodyOf, valuesOf } from '@/people/personValues';
import { roles } from '@/screens/OrderSteps/People/orderPeople';
import { createStore } from '@/store/createStore';
import { boxesOf, canSubmit, missingText, peopleOf } from './formRules';
import { entryOf, shownPerson } from './People/personEntry';

const draft = (steps: Partial<OrderFilledData>) => ({
  ...createStore().getState().createOrder.filledData,
  ...steps,
});
const listed = [{ id: 'a', first: 'Kira', last: 'Marsh', email: '', mobilePhone: '', sendSMS: true }];
const timeSlot = { startTime: '2031-03-04 09:00:00', endTime: '2031-03-04 10:01:00' };
const BOOK_INSPECTION_TIME = { date: timeSlot.startTime, timeSlot };

it.each<[string, Partial<OrderFilledData>, boolean, string | undefined]>([
  ['nothing', {}, false, 'Inspection date time and Client/Agent information is required'],
  ['a time alone', { BOOK_INSPECTION_TIME }, false, 'Client/Agent information required'],
  [
    'an agent without a last name',
    { AGENT_INFO: { seller: { first: 'Al' } } },
    false,
    'Inspection date time required',
  ],
  [
    'an agent picked from the list',
    { AGENT_INFO: { buyer: { id: 'a' } } },
    true,
    'Inspection date time required',
  ],
  ['a time and a client known by id', { BOOK_INSPECTION_TIME, CUSTOMER_INFO: { id: 'c' } }, true, undefined],
])('the button and the check with %s', (_, steps, isEnabled, missing) => {
  const order = draft(steps);
  const people = peopleOf(order, [], listed);
  expect([canSubmit(order, people), missingText(order, people)]).toEqual([isEnabled, missing]);
});

it('shows what will be sent: the list only names an agent who has no names', () => {
  const order = draft({
    AGENT_INFO: { buyer: { id: 'a' }, seller: { id: 'a', first: 'Kira', last: 'Stone' } },
    BOOK_INSPECTION_TIME,
    BOOK_INSPECTION_DURATION: { duration: 61 },
  });
  expect(
    Object.fromEntries(boxesOf(order, peopleOf(order, [], listed)).flatMap(({ rows }) => rows)),
  ).toMatchObject({
    'Buyer’s': 'Kira Marsh',
    'Seller’s': 'Kira Stone',
    Time: '9:00 am - 10:01 am (1 hour and 1 minute)',
  });
});

it('keeps only the further fields that were changed, through a second edit, and a "No" to text messages', () => {
  const stored = {
    id: 'c',
    first: 'Dex',
    last: 'Zimmer',
    city: 'Buda',
    stateId: 44,
    notes: 'Old',
    sendSMS: true,
  };
  const edit = (CUSTOMER_INFO: OrderFilledData['CUSTOMER_INFO'], changes: object) => {
    const shown = valuesOf(shownPerson(roles.client.read(draft({ CUSTOMER_INFO })), CUSTOMER_INFO, stored));
    return entryOf(bodyOf('contact', { ...shown, ...changes }, 'c'), Object.keys(changes), CUSTOMER_INFO);
  };
  const once = edit({ id: 'c', first: 'Dex', last: 'Zimmer', sendSMS: 'No' }, { stateId: 6, notes: '' });
  expect(edit(once, { last: 'Lee' })).toEqual({
    id: 'c',
    first: 'Dex',
    last: 'Lee',
    email: '',
    mobilePhone: '',
    sendSMS: false,
    stateId: 6,
  });
});
