import { dayjs } from '@/foundation/format/dates';
import { type EditOrderRequestType, newOrderEdit } from '@/orders/requests/orderBody';
import { CLEARABLE_FIELDS, PLACE_FIELDS } from '@/orders/requests/requestFields';
import type { LoadedOrder, OrderFilledData } from './drafts';
import { extractedData } from './extractedData';

/**
 * Leaves out the fees and coupons when the office's answer lacked a record of one: a list of the others would remove it
 * from the order.
 */
export const withoutUnread = (request: EditOrderRequestType, loaded?: LoadedOrder): EditOrderRequestType =>
  loaded?.unread?.includes('fees') ? { ...request, fees: undefined, coupons: undefined } : request;

/**
 * The request that saves the draft of a stored order. An unscheduled order is scheduled only when its time was changed.
 */
export async function orderEditRequest(
  orderUUID: string,
  draft: OrderFilledData,
): Promise<EditOrderRequestType> {
  const request = newOrderEdit(orderUUID);
  await extractedData(request, draft, draft.FEES.orderFees);
  const loaded = draft.EDIT_SETTINGS?.loaded;
  if (!loaded) return request;
  const { hiddenServices = [], hiddenPackage, hiddenFees = [] } = loaded;
  if (hiddenServices.length > 0) request.servicesId = [...(request.servicesId ?? []), ...hiddenServices];
  request.packageId ??= hiddenPackage;
  for (const { id, name, price } of hiddenFees)
    if (!request.fees?.some((fee) => fee.id === id))
      request.fees = [...(request.fees ?? []), { id, name, price, warning: false }];
  // The builder's default of an hour is for new orders: one that is only radon has no duration.
  request.duration = draft.BOOK_INSPECTION_DURATION.duration ?? 0;
  const start = draft.BOOK_INSPECTION_TIME.timeSlot?.startTime;
  const isMoved = Boolean(start) && !(loaded.start && dayjs(start).isSame(loaded.start, 'minute'));
  if (!loaded.isScheduled && !isMoved) Object.assign(request, { scheduledDate: '', isInProgress: 1 });

  const before = loaded.request;
  if (!before) return request;
  // An empty text clears the field at the office, so it is sent only for a field that had a value.
  for (const field of CLEARABLE_FIELDS) if (before[field]) request[field] ??= '';
  // The draft has a latitude and longitude only for an address that was searched for or verified.
  if (PLACE_FIELDS.some((field) => request[field] && request[field] !== before[field])) {
    request.latitude ??= 0;
    request.longitude ??= 0;
  }
  if (request.closingDate === before.closingDate) delete request.closingDate;
  return request;
}
