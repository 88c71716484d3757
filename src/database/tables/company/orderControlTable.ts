import { integer, key, localId, text } from '@/database/columns';
import type { Tx } from '@/database/db';
import { officeTable, reader } from '@/database/officeTable';
import { noteChange } from '@/database/runningPull';
import { TABLE_ORDER_CONTROL } from '@/database/schema';

/** An order's access codes and answers to questions about the property. */
export const ORDER_CONTROL_TABLE_STRUCTURE = [
  integer('id', { version: 5 }),
  localId,
  key(integer('orderId')),
  key(text('control')),
  text('value'),
];

const getOrderControls = reader(ORDER_CONTROL_TABLE_STRUCTURE);
export type OrderControlRow = ReturnType<typeof getOrderControls>[number];

const controls = officeTable({
  name: TABLE_ORDER_CONTROL,
  columns: ORDER_CONTROL_TABLE_STRUCTURE,
  logWord: 'orderControl',
  toRecords: getOrderControls,
});

export const smartInsertOrderControl = controls.smartInsert;
/** What the office service sent comes before what was added on the phone, which has no `id`. */
export const fetchLocalOrderControlByOrderId = controls.by<number>('orderId', 'id DESC');
export async function deleteOrderControl(orderId: number, control: string, tx: Tx): Promise<void> {
  noteChange(TABLE_ORDER_CONTROL, { orderId });
  await tx.run(`DELETE FROM ${TABLE_ORDER_CONTROL} WHERE orderId = ? AND control = ?`, [orderId, control]);
}
