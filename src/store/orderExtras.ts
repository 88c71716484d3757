import { fetchLocalRadon, getRadonDetailByOrderId, type RadonAppointment } from '@/calendar/orderRadon';
import { db } from '@/database/db';
import { fetchLocalOrderControlByOrderId } from '@/database/orderControlTable';
import { fetchOrderById } from '@/database/orderTable';
import { logError } from '@/foundation/logger';
import { fetchOfficeOrder, storeOfficeOrder } from '@/orders/officeOrder';
import { officeOrderId, type ShownOrder } from '@/orders/officeOrderId';
import { isOnline } from './isOnline';
import type { OrderControl } from './records';
import { showChangedOrder } from './refreshOrder';
import type { AppThunk } from './thunks';

/** What an order's page shows and its record does not hold. */
export interface OrderExtras {
  /** The newest first. */
  controls: OrderControl[];
  radon: RadonAppointment[];
}

/** From the phone alone, so that the page is there at once. */
export async function readOrderExtras(orderId: number): Promise<OrderExtras> {
  try {
    const [controls, radon] = await Promise.all([
      fetchLocalOrderControlByOrderId(orderId),
      fetchLocalRadon(orderId),
    ]);
    return {
      controls: controls.map(({ control, value }) => ({ control: control ?? '', value: value ?? '' })),
      radon,
    };
  } catch (error) {
    logError(`in readOrderExtras: ${error}`);
    return { controls: [], radon: [] };
  }
}

/** All radon appointments of an order, those of colleagues among them; nothing while the office can't tell. */
export async function askForRadon({ id, orderId }: ShownOrder): Promise<RadonAppointment[] | undefined> {
  const number = isOnline() ? await officeOrderId(id, orderId) : undefined;
  return number ? getRadonDetailByOrderId(number).catch(() => undefined) : undefined;
}

/**
 * Brings the office's version of an order that is looked at, without a loader. Whoever changes the order
 * meanwhile aborts it: an answer from before the change must not take its place.
 */
export const refreshQuietly =
  (orderUUID: string, signal: AbortSignal): AppThunk<Promise<void>> =>
  async (dispatch) => {
    try {
      // one that the phone does not keep has just come from the office
      if (!isOnline() || (await fetchOrderById(orderUUID)).length === 0) return;
      const office = await fetchOfficeOrder(orderUUID);
      if (!office || signal.aborted) return;
      const store = async () => {
        if (!signal.aborted) await db.writeTransaction((tx) => storeOfficeOrder(office, tx, true));
      };
      await dispatch(showChangedOrder(orderUUID, store));
    } catch (error) {
      logError(`in refreshQuietly ${orderUUID}: ${error}`);
    }
  };
