import { CREATE_ORDER_SYNC_PROCESS } from '@/database/schema';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { fetchSyncById } from '@/database/tables/syncTable';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';

/** An order as a screen shows it: its number may have changed since. */
export type ShownOrder = Pick<InspectionDetail, 'id'> & Partial<Pick<InspectionDetail, 'orderId'>>;

/** Whether the order was booked on the phone and the office has never heard of it. */
export const isUnknownToOffice = async (orderUUID: string): Promise<boolean> =>
  (await fetchSyncById(orderUUID)).some(
    ({ synced, process }) => !synced && process === CREATE_ORDER_SYNC_PROCESS,
  );

/**
 * The number by which the office knows an order; nothing while it does not. Until then the order bears a number
 * that may be another one's there: whatever is sent with it would land on that one.
 */
export async function officeOrderId(orderUUID: string, shownOrderId?: number): Promise<number | undefined> {
  if (await isUnknownToOffice(orderUUID)) return undefined;
  const [order] = await fetchOrderById(orderUUID);
  return order?.orderId || shownOrderId || undefined;
}
