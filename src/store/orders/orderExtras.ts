import { fetchLocalRadon, getRadonDetailByOrderId, type RadonAppointment } from '@/calendar/orderRadon';
import { db } from '@/database/db';
import { fetchLocalOrderControlByOrderId, type OrderControlRow } from '@/database/tables/orderControlTable';
import { fetchOrderById } from '@/database/tables/orderTable';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { fetchOfficeOrder, storeOfficeOrder } from '@/orders/details/officeOrder';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import { fetchInspectionControlsByIntId } from '@/orders/requests/orderRequests';
import type { OrderControl } from '@/store/records';
import type { AppThunk } from '@/store/thunks';
import { showChangedOrder } from './refreshOrder';

/** What an order's page shows and its record does not hold. */
export interface OrderExtras {
  /** The newest first. */
  controls: OrderControl[];
  radon: RadonAppointment[];
}

const toControls = (rows: readonly OrderControlRow[]): OrderControl[] =>
  rows.map(({ control, value }) => ({ control: control ?? '', value: value ?? '' }));

/** From the phone alone, so that the page is there at once. */
export async function readOrderExtras(orderId: number): Promise<OrderExtras> {
  try {
    const [controls, radon] = await Promise.all([
      fetchLocalOrderControlByOrderId(orderId),
      fetchLocalRadon(orderId),
    ]);
    return { controls: toControls(controls), radon };
  } catch (error) {
    logError(`in readOrderExtras: ${error}`);
    return { controls: [], radon: [] };
  }
}

/**
 * What the office knows beyond the phone: the radon appointments of colleagues, and the codes of an order that the
 * phone does not keep. Leaves out what it can't tell.
 */
export async function askForExtras({ id, orderId }: ShownOrder): Promise<Partial<OrderExtras>> {
  const number = isOnline() ? await officeOrderId(id, orderId) : undefined;
  if (!number) return {};
  const isKept = (await fetchOrderById(id)).length > 0;
  const [radon, controls] = await Promise.all([
    getRadonDetailByOrderId(number).catch(() => undefined),
    isKept ? undefined : fetchInspectionControlsByIntId(number),
  ]);
  return { ...(radon && { radon }), ...(controls && { controls: toControls(controls) }) };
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
