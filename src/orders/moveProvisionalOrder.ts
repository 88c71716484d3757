import type { Tx } from '@/database/db';
import { RunningPull } from '@/database/runningPull';
import { TABLE_EVENT, TABLE_ORDER, TABLE_SYNC } from '@/database/schema';
import { ORDER_PARTS } from '@/database/waitingChanges';

/**
 * The number for a record that the office has not numbered yet: above all that the table holds and that a
 * running sync is about to store.
 */
export async function nextNumber(table: string, column: string, tx: Tx): Promise<number> {
  const { rows } = await tx.run(`SELECT max(CAST(${column} AS INTEGER)) AS greatest FROM ${table}`);
  return Math.max(Number(rows[0]?.greatest ?? 0), RunningPull.highestHeld(table)) + 1;
}

/**
 * Frees an order number that the office has given to this order. Another order that holds it here moves on
 * when it waits to be sent; else it is an old copy and goes.
 */
export async function makeRoomForOrder(uuid: string, orderId: number, tx: Tx): Promise<void> {
  const { rows } = await tx.run(`SELECT id FROM ${TABLE_ORDER} WHERE orderId = ?`, [orderId]);
  for (const { id } of rows) {
    if (id === uuid) continue;
    const waits = await tx.run(
      `SELECT 1 FROM ${TABLE_SYNC} WHERE tableName = '${TABLE_ORDER}' AND id = ? AND synced IS NOT 1`,
      [id ?? null],
    );
    if (waits.rows.length > 0) await moveProvisionalOrder(String(id), undefined, tx);
    else await tx.run(`DELETE FROM ${TABLE_ORDER} WHERE orderId = ? AND id IS ?`, [orderId, id ?? null]);
  }
}

/**
 * Gives an order another number, and with it its appointment, its parts and its changes in the queue.
 * Without a number it gets the next free one.
 */
export async function moveProvisionalOrder(uuid: string, to: number | undefined, tx: Tx): Promise<void> {
  const { rows } = await tx.run(`SELECT orderId FROM ${TABLE_ORDER} WHERE id = ?`, [uuid]);
  const from = rows[0]?.orderId;
  if (typeof from !== 'number' || from === to) return;
  const orderId = to ?? (await nextNumber(TABLE_ORDER, 'orderId', tx));
  await makeRoomForOrder(uuid, orderId, tx);
  for (const table of [TABLE_EVENT, ...ORDER_PARTS]) {
    // what an earlier order of this number left behind
    await tx.run(`DELETE FROM ${table} WHERE orderId = ?`, [orderId]);
    await tx.run(`UPDATE ${table} SET orderId = ? WHERE orderId = ?`, [orderId, from]);
  }
  await tx.run(`UPDATE ${TABLE_ORDER} SET orderId = ? WHERE id = ?`, [orderId, uuid]);
  await tx.run(`UPDATE ${TABLE_EVENT} SET radonOrderId = ? WHERE radonOrderId = ?`, [orderId, from]);
  await tx.run(`UPDATE ${TABLE_SYNC} SET intId = ? WHERE tableName = '${TABLE_ORDER}' AND id = ?`, [
    orderId,
    uuid,
  ]);
}
