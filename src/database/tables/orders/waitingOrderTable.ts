import { key, localId, text } from '@/database/columns';
import { db, type Tx } from '@/database/db';
import { officeTable } from '@/database/officeTable';
import { TABLE_WAITING_ORDER } from '@/database/schema';

const columns = [localId, key(text('orderuuid')), text('entered')];

const table = officeTable({
  name: TABLE_WAITING_ORDER,
  columns,
  logWord: TABLE_WAITING_ORDER,
  toRecords: (rows) => rows.map(({ entered }) => JSON.parse(String(entered)) as object),
});

/** What the user has entered for an order that waits in the queue, as JSON (see `waitingOrder.ts`). */
export const waitingOrders = {
  columns,
  all: table.all(),
  fetch: table.by<string>('orderuuid'),
  store: (orderuuid: string, entered: object, on: Tx): Promise<void> =>
    table.smartInsert([{ orderuuid, entered }], on),
  remove: async (orderuuid: string, on: Tx = db): Promise<void> => {
    await on.run(`DELETE FROM ${TABLE_WAITING_ORDER} WHERE orderuuid = ?`, [orderuuid]);
  },
};
