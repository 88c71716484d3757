import { key, localId, text } from '@/database/columns';
import type { Tx } from '@/database/db';
import { asNull } from '@/database/missingValues';
import { officeTable } from '@/database/officeTable';
import { TABLE_EDIT_BASE } from '@/database/schema';

/** For an order that waits in the queue: what it was before the user changed it (see `editBase.ts`). */
export const EDIT_BASE_TABLE_STRUCTURE = [localId, key(text('orderuuid')), text('base')];

const bases = officeTable({
  name: TABLE_EDIT_BASE,
  columns: EDIT_BASE_TABLE_STRUCTURE,
  logWord: 'editBase',
  toRecords: (rows) => rows.map((row) => JSON.parse(String(row.base)) as object),
  whenMissing: asNull,
});

export const fetchEditBase = bases.by<string>('orderuuid');
export const storeEditBase = (orderuuid: string, base: object, on: Tx): Promise<void> =>
  bases.smartInsert([{ orderuuid, base }], on);
export const deleteEditBase = async (orderuuid: string, on: Tx): Promise<void> => {
  await on.run(`DELETE FROM ${TABLE_EDIT_BASE} WHERE orderuuid = ?`, [orderuuid]);
};
