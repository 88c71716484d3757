import { CREATE_ORDER_SYNC_PROCESS } from '@/database/schema';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { fetchSyncById } from '@/database/tables/syncTable';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';

/** An order as a screen shows it: its number may have changed since. */
export type ShownOrder = Pick<InspectionDetail, 'id'> & Partial<Pick<InspectionDetail, 'orderId'>>;

/** Whether the order was booked offline and is not sent yet. */
export const isUnknownToOffice = async (orderUUID: string): Promise<boolean> =>
  (await fetchSyncById(orderUUID)).some(
    ({ synced, process }) => !synced && process === CREATE_ORDER_SYNC_PROCESS,
  );

/**
 * The number of an order at the office; undefined until the order is sent. Until then it has a provisional number,
 * which may belong to another order at the office: a request with it would change that order.
 */
export async function officeOrderId(orderUUID: string, shownOrderId?: number): Promise<number | undefined> {
  if (await isUnknownToOffice(orderUUID)) return undefined;
  const [order] = await fetchOrderById(orderUUID);
  return order?.orderId || shownOrderId || undefined;
}
