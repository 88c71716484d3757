import { fetchLocalRadon, getRadonDetailByOrderId, type RadonAppointment } from '@/calendar/radon/orderRadon';
import { duringSession } from '@/database/sessionWork';
import {
  fetchLocalOrderControlByOrderId,
  type OrderControlRow,
} from '@/database/tables/company/orderControlTable';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { offlineOrderDetails } from '@/orders/details/offlineOrderDetails';
import { fetchOfficeOrder, storeOfficeOrder } from '@/orders/offline/officeOrder';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import { fetchInspectionControlsByIntId } from '@/orders/requests/orderRecords';
import type { OrderControl } from '@/store/records';
import type { AppThunk } from '@/store/thunks';
import { showChangedOrder, UNCHANGED } from './refreshOrder';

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

const extrasRead = new WeakMap<InspectionDetail, OrderExtras>();

/** Reads the extras of the order that was just loaded, so that its page can be drawn in one go. */
export const preloadOrderExtras = (): AppThunk<Promise<boolean>> => async (_, getState) => {
  const order = getState().inspectionDetailById.data;
  if (order) extrasRead.set(order, await readOrderExtras(order.orderId));
  return true;
};

export const preloadedExtras = (order: InspectionDetail): OrderExtras | undefined => extrasRead.get(order);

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

/** All that an order's page shows from the phone, to be compared. */
async function pageContent(orderUUID: string): Promise<string> {
  const [order] = await offlineOrderDetails([orderUUID]);
  if (!order) return '';
  // storing an order gives its rows new local ids, and the coupons that wait with it new ids
  const orderCoupons = order.orderCoupons.map(({ id: _, intId: __, ...coupon }) => coupon);
  const withoutLocalIds = (key: string, value: unknown) => (key === 'localId' ? undefined : value);
  return JSON.stringify([{ ...order, orderCoupons }, await readOrderExtras(order.orderId)], withoutLocalIds);
}

const copyQuietly =
  (orderUUID: string, signal: AbortSignal): AppThunk<Promise<void>> =>
  (dispatch) =>
    duringSession(async (session) => {
      const office = await fetchOfficeOrder(orderUUID, session);
      if (!office || signal.aborted) return;
      const store = async () => {
        const before = await pageContent(orderUUID);
        await session.write(async (tx) => signal.aborted || storeOfficeOrder(office, tx));
        return before === (await pageContent(orderUUID)) ? UNCHANGED : undefined;
      };
      await dispatch(showChangedOrder(orderUUID, store));
    });

/**
 * Brings the office's version of the order on the screen to the phone, without a loader. Abort `signal` when the order
 * is changed meanwhile: an answer from before the change must not overwrite it.
 */
export const refreshQuietly =
  (orderUUID: string, signal: AbortSignal): AppThunk<Promise<void>> =>
  async (dispatch) => {
    try {
      // one that the phone does not keep has just come from the office
      if (!isOnline() || (await fetchOrderById(orderUUID)).length === 0) return;
      await dispatch(copyQuietly(orderUUID, signal));
    } catch (error) {
      logError(`in refreshQuietly ${orderUUID}: ${error}`);
    }
  };
