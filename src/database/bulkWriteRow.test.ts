import { expect, test } from 'vitest';
import { EVENT_TABLE_STRUCTURE } from '@/database/tables/eventTable';
import { TORDER_TABLE_STRUCTURE } from '@/database/tables/orders/orderTable';
import { bulkWriteRow } from './bulkWriteRow';

const stored = (columns: Parameters<typeof bulkWriteRow>[0], record: object) => {
  const values = bulkWriteRow(columns)(record as Record<string, unknown>);
  return Object.fromEntries(columns.map(({ name }, index) => [name, values[index]]));
};

test('flags, dates, lists and defaults take the form of their columns', () => {
  const order = {
    orderId: 5,
    id: 'uuid',
    rwSync: false,
    isCancelled: '0',
    date: '2024-05-01T09:30:00',
    paidDate: null,
    scheduledDate: '2024-04-30 08:00:00',
    signedDate: 'never',
    orderTaxes: [{ id: 1 }],
    orderTaxesDetails: [],
    zip: '02134',
    client: undefined,
  };
  expect(stored(TORDER_TABLE_STRUCTURE, order)).toMatchObject({
    rwSync: 1,
    isCancelled: 1,
    hasTax: 0,
    date: '2024-05-01 09:30:00',
    paidDate: '',
    scheduledDate: '2024-04-30 08:00:00',
    signedDate: '',
    orderTaxes: '[{"id":1}]',
    orderTaxesDetails: null,
    zip: '02134',
    client: null,
  });
  expect(stored(EVENT_TABLE_STRUCTURE, { id: 'a', recurringDate: '05/01/2024' })).toMatchObject({
    recurringDate: '2024-05-01 00:00:00',
    radonOrderId: null,
    startDate: '',
  });
});
