import { key, localId, text } from '@/database/columns';
import { db, type Tx } from '@/database/db';
import { asNull } from '@/database/missingValues';
import { officeTable } from '@/database/officeTable';

/** A table that holds one JSON record for an order that waits in the queue. */
export function recordPerOrder(name: string, column: string) {
  const columns = [localId, key(text('orderuuid')), text(column)];
  const table = officeTable({
    name,
    columns,
    logWord: name,
    toRecords: (rows) => rows.map((row) => JSON.parse(String(row[column])) as object),
    whenMissing: asNull,
  });
  return {
    columns,
    all: table.all(),
    fetch: table.by<string>('orderuuid'),
    store: (orderuuid: string, record: object, on: Tx): Promise<void> =>
      table.smartInsert([{ orderuuid, [column]: record }], on),
    remove: async (orderuuid: string, on: Tx = db): Promise<void> => {
      await on.run(`DELETE FROM ${name} WHERE orderuuid = ?`, [orderuuid]);
    },
  };
}
