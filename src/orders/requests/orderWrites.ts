import { getApiBaseUrl, getOrderBaseUrl } from '@/foundation/office/apiClient';
import {
  nothing,
  officeDelete,
  officeGet,
  officePost,
  officePut,
  queryOf,
  recordUrl,
  reject,
  unchecked,
} from '@/foundation/office/officeRequest';
import { withNewPeople } from './newPeople';
import type { CreateOrderRequestType, EditOrderRequestType } from './orderBody';

/** What the office service says to a changed order; `isAccepted` tells whether it took the change. */
export interface OrderAnswer {
  id?: string;
  orderId?: number;
  date?: string;
  duration?: number;
  scheduledDate?: string | null;
  /** The integer id, though the request names the UUID. */
  inspector1Id?: number | null;
  message?: string;
  error?: string;
  errors?: string[];
}

/** Undefined when the request fails. The order may be stored all the same. */
export const processCreateOrder = async (order: CreateOrderRequestType): Promise<OrderAnswer | undefined> =>
  officePost('processCreateOrder', getOrderBaseUrl, await withNewPeople(order), {
    read: unchecked,
    onFailure: nothing,
  });

export const processEditOrder = async (order: EditOrderRequestType): Promise<OrderAnswer | string> =>
  order.orderUUID
    ? officePut(
        'processEditOrder',
        (key) => recordUrl(getOrderBaseUrl(key), order.orderUUID),
        await withNewPeople(order),
        { read: unchecked, onFailure: reject },
      )
    : 'Please provide order UUID';

export const deleteInspection = (orderUUID: string): Promise<{ message?: string }> =>
  officeDelete('deleteInspection', (key) => recordUrl(getOrderBaseUrl(key), orderUUID), undefined, {
    read: unchecked,
    onFailure: reject,
  });

/** Puts an unscheduled order on the schedule; the service changes it in answer to a GET. */
export const markOrderSchedule = (orderUUID: string): Promise<{ status?: string }> =>
  officeGet(
    'markOrderSchedule',
    (key) => `${getApiBaseUrl(key)}/mark-inspection-schedule?${queryOf({ id: orderUUID || undefined })}`,
    { read: unchecked, onFailure: reject },
  );

/** Gives an order to the inspector with this integer id; the service changes it in answer to a GET. */
export const reassignInspector = (
  orderUUID: string | undefined,
  inspectorIntId: number | undefined,
): Promise<OrderAnswer & { status?: string }> =>
  officeGet(
    'reassignInspector',
    (key) =>
      `${getApiBaseUrl(key)}/reassign-inspector?${queryOf({ id: orderUUID || undefined, inspectorId: inspectorIntId || undefined })}`,
    { read: unchecked, onFailure: reject },
  );
