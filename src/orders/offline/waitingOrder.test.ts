import { expect, it } from 'vitest';
import { type EditOrderRequestType, newOrderEdit } from '@/orders/requests/orderBody';
import { type Fields, fieldsOf, layOver, type Values } from './orderFields';
import {
  enter,
  entered,
  newRecord,
  type WaitingOrder,
  withoutAccepted,
  withoutUnchanged,
} from './waitingOrder';

const ann = { id: 'ann', first: 'Ann', last: 'Lee', email: 'ann@example.com', mobilePhone: '1' };
const seen: EditOrderRequestType = {
  ...newOrderEdit('o'),
  ...{ date: '2030-05-02 09:00:00', duration: 60, scheduledDate: '2030-05-01 08:00:00' },
  ...{ addressLine1: '1 Oak', city: 'Austin', gateCode: '11' },
  ...{ packageId: 'full', servicesId: ['roof', 'pool'], buyersAgent: ann },
  fees: [{ id: 'fee', name: 'Fee', price: 90, warning: false }],
};
const asStored = <Stored>(record: Stored): Stored => JSON.parse(JSON.stringify(record));
/** What is sent of an edit, by the keys whose value differs from the office's. */
function sentOf(edit: Values, office: Values = {}, tries: Fields[] = []): Values {
  const request = { ...seen, ...edit };
  const record = withoutUnchanged(enter(newRecord('o'), request, { loaded: seen, tries }));
  const theirs = { ...seen, ...office };
  const sent = layOver(theirs, asStored(entered(record)));
  return Object.fromEntries(
    Object.entries(sent).filter(([key, value]) => value !== theirs[key as keyof typeof theirs]),
  );
}

it.each<[what: string, edit: Values, sent: Values, office?: Values, tries?: Fields[]]>([
  ['a value', { duration: 90 }, { duration: 90 }, { date: '2030-06-06 09:00:00' }],
  ['nothing: the stamp of a save is new each time', { scheduledDate: '2030-05-01 09:00:00' }, {}],
  ['nothing: a fee of 0 and another order of the services', { servicesId: ['pool', 'roof'] }, {}],
  ['what was emptied', { gateCode: '' }, { gateCode: '' }],
  ['a removed package', { packageId: undefined }, { packageId: undefined, servicesId: ['roof', 'pool'] }],
  ['a removed agent', { buyersAgent: undefined }, { buyersAgent: null }],
  ['nothing: a value that was set back', { duration: 60 }, {}, { duration: 45 }],
  [
    'a value that was set back after a save without an answer',
    { duration: 60 },
    { duration: 60 },
    { duration: 90 },
    [fieldsOf({ ...seen, duration: 90 })],
  ],
  [
    'a typed address, without the place of the old one on the map',
    { addressLine1: '2 Elm' },
    { addressLine1: '2 Elm', latitude: 0, longitude: 0 },
    { latitude: 30, longitude: -97 },
  ],
  [
    'what is new of a person, beside what a colleague has changed',
    { buyersAgent: { ...ann, mobilePhone: '2' } },
    { buyersAgent: { ...ann, mobilePhone: '2', email: 'new@example.com' } },
    { buyersAgent: { ...ann, email: 'new@example.com' } },
  ],
])('the office gets %s', (_, edit, sent, office, tries) => {
  expect(sentOf(edit, office, tries)).toEqual(sent);
});

it('what is changed while it is sent goes next, and no more is sent of the rest', () => {
  const change = (record: WaitingOrder, edit: Values, loaded: Values = {}) =>
    withoutUnchanged(enter(record, { ...seen, ...loaded, ...edit }, { loaded: { ...seen, ...loaded } }));
  const first = change(newRecord('o'), { duration: 90, gateCode: '22' });
  const sent = entered(first);
  const next = change({ ...first, tries: [sent] }, { duration: 60 }, { duration: 90, gateCode: '22' });
  expect(entered(withoutUnchanged(withoutAccepted(next, sent)))).toEqual({ duration: { duration: 60 } });
});
