import type { OfficeRecord } from '@/database/columns';
import type { Tx } from '@/database/db';
import { readWaitingChanges } from '@/database/queries/waitingChanges';
import { RunningPull } from '@/database/runningPull';
import * as names from '@/database/schema';

/**
 * The tables whose records get their number from the office. Until then, a record made on the phone has the next free
 * number, which the office may give to another record. The column `owner` tells the two apart.
 */
const NUMBERED: Record<string, { number: string; owner: string }> = {
  [names.TABLE_ORDER]: { number: 'orderId', owner: 'id' },
  [names.TABLE_EVENT]: { number: 'intId', owner: 'id' },
  [names.TABLE_ORDER_SERVICE]: { number: 'id', owner: 'orderId' },
  [names.TABLE_ORDER_FEE]: { number: 'id', owner: 'orderId' },
  [names.TABLE_ORDER_COUPON]: { number: 'intId', owner: 'orderId' },
};

/** Whether two records with the same number are the same record. */
export const isSameRecord = (table: string, one: OfficeRecord, other: OfficeRecord): boolean => {
  const owner = NUMBERED[table]?.owner;
  return !owner || one[owner] === other[owner];
};

/** One above the highest number in the table, in the records that a running pull will store, and `taken`. */
export async function nextNumber(table: string, column: string, tx: Tx, taken = 0): Promise<number> {
  const { rows } = await tx.run(`SELECT max(${column}) AS greatest FROM ${table}`);
  return Math.max(Number(rows[0]?.greatest ?? 0), RunningPull.highestHeld(table), taken) + 1;
}

/**
 * Call it before the office's records are written. Another record that has one of their numbers on the phone gets a
 * new one if it belongs to a change in the queue; otherwise it is an outdated copy and is deleted.
 */
export async function makeRoom(
  table: string,
  records: readonly OfficeRecord[],
  tx: Tx,
  pull?: RunningPull,
): Promise<void> {
  const numbered = NUMBERED[table];
  if (!numbered || records.length === 0) return;
  const { number, owner } = numbered;
  const owners = new Map(records.map((record) => [record[number], record[owner]]));
  const { rows } = await tx.run(
    `SELECT * FROM ${table} WHERE ${number} IN (SELECT value FROM json_each(?))`,
    [JSON.stringify([...owners.keys()])],
  );
  const others = rows.filter((row) => row[owner] !== owners.get(row[number]));
  if (others.length === 0) return;
  const waiting = await readWaitingChanges(tx, { pull });
  const taken = Math.max(...[...owners.keys()].map(Number));
  for (const row of others) {
    const localId = row.localId ?? null;
    if (!waiting.covers(table, row)) await tx.run(`DELETE FROM ${table} WHERE localId = ?`, [localId]);
    else {
      const free = await nextNumber(table, number, tx, taken);
      if (table === names.TABLE_ORDER) await moveProvisionalOrder(String(row.id), free, tx);
      else await tx.run(`UPDATE ${table} SET ${number} = ? WHERE localId = ?`, [free, localId]);
    }
  }
}

const BY_ORDER = [names.TABLE_EVENT, ...names.ORDER_PARTS];

/** Deletes what an earlier order with this number has left, before a new one gets the number. */
export async function clearNumber(orderId: number, tx: Tx): Promise<void> {
  for (const table of BY_ORDER) await tx.run(`DELETE FROM ${table} WHERE orderId = ?`, [orderId]);
}

/** Gives an order another number, and with it its appointment, its parts and its changes in the queue. */
export async function moveProvisionalOrder(uuid: string, orderId: number, tx: Tx): Promise<void> {
  const { rows } = await tx.run(`SELECT orderId FROM ${names.TABLE_ORDER} WHERE id = ?`, [uuid]);
  const from = rows[0]?.orderId;
  if (typeof from !== 'number' || from === orderId) return;
  await makeRoom(names.TABLE_ORDER, [{ id: uuid, orderId }], tx);
  await clearNumber(orderId, tx);
  for (const table of BY_ORDER)
    await tx.run(`UPDATE ${table} SET orderId = ? WHERE orderId = ?`, [orderId, from]);
  await tx.run(`UPDATE ${names.TABLE_EVENT} SET radonOrderId = ? WHERE radonOrderId = ?`, [orderId, from]);
  await tx.run(`UPDATE ${names.TABLE_ORDER} SET orderId = ? WHERE id = ?`, [orderId, uuid]);
  await tx.run(
    `UPDATE ${names.TABLE_SYNC} SET intId = ? WHERE tableName = '${names.TABLE_ORDER}' AND id = ?`,
    [orderId, uuid],
  );
}
