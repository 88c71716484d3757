import { db, type Tx } from '@/database/db';
import { clearNumber } from '@/database/queries/provisionalNumbers';
import { DELETE_ORDER_SYNC_PROCESS, TABLE_ORDER } from '@/database/schema';
import type { Write } from '@/database/sessionWork';
import { deleteEventByIntId, fetchEventsByRadonOrderId } from '@/database/tables/eventTable';
import { deleteOrderById, fetchOrderById, type OrderRow } from '@/database/tables/orders/orderTable';
import { fetchSyncById, insertSync } from '@/database/tables/syncTable';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { dropWaiting } from './orderRows';

/** Finds the order by its UUID: the number that a screen shows may belong to another order by now. */
async function remove(orderUUID: string, tx: Tx): Promise<OrderRow | undefined> {
  const [order] = await fetchOrderById(orderUUID, tx);
  if (!order) return undefined;
  const { orderId } = order;
  await deleteOrderById(orderId, tx);
  for (const { intId } of await fetchEventsByRadonOrderId(orderId, tx))
    if (intId) await deleteEventByIntId(intId, tx);
  await clearNumber(orderId, tx);
  await dropWaiting(orderUUID, tx);
  return order;
}

/**
 * Deletes an order with its appointments from the phone's database after the office has deleted it. Gives the deleted
 * row.
 */
export const deleteOrderLocally = (
  orderUUID: string,
  write: Write = db.writeTransaction,
): Promise<OrderRow | undefined> => write((tx) => remove(orderUUID, tx));

/** Deletes an order on the phone; the next sync deletes it at the office. */
export const processOfflineDeleteOrder = ({ id, orderId }: ShownOrder): Promise<OrderRow | undefined> =>
  db.writeTransaction(async (tx) => {
    const order = await remove(id, tx);
    const waits = (await fetchSyncById(id, tx)).some(
      ({ synced, process }) => !synced && process === DELETE_ORDER_SYNC_PROCESS,
    );
    const row = { id, intId: order?.orderId ?? orderId ?? null, tableName: TABLE_ORDER };
    if (!waits)
      await insertSync({ ...row, uploadable: true, synced: false, process: DELETE_ORDER_SYNC_PROCESS }, tx);
    return order;
  });
