import { dayjs } from '@/foundation/format/dates';
import { type EditOrderRequestType, newOrderEdit } from '@/orders/requests/orderRequest';
import { CLEARABLE_FIELDS } from '@/orders/requests/requestFields';
import type { LoadedOrder, OrderFilledData } from './drafts';
import { extractedData } from './extractedData';

/**
 * Leaves out the fees and coupons when the office has not described all of them: a list of the others would take
 * these off the order.
 */
export const withoutUnread = (request: EditOrderRequestType, loaded?: LoadedOrder): EditOrderRequestType =>
  loaded?.unread?.includes('fees') ? { ...request, fees: undefined, coupons: undefined } : request;

/** A change of any of these takes the property to another place. */
const PLACE_FIELDS = ['addressLine1', 'city', 'state', 'zip'] as const;

/**
 * The request that saves the draft of a stored order. With `isScheduled` it goes on or off the schedule; otherwise
 * only another time puts an unscheduled one there.
 */
export async function orderEditRequest(
  orderUUID: string,
  draft: OrderFilledData,
  isScheduled?: boolean,
): Promise<EditOrderRequestType> {
  const request = newOrderEdit(orderUUID);
  await extractedData(request, draft, draft.FEES.orderFees, isScheduled);
  const loaded = draft.EDIT_SETTINGS?.loaded;
  if (!loaded) return request;
  // The builder's default of an hour is for new orders: one that is only radon has no duration.
  request.duration = draft.BOOK_INSPECTION_DURATION.duration ?? 0;
  const start = draft.BOOK_INSPECTION_TIME.timeSlot?.startTime;
  const isMoved = Boolean(start) && !(loaded.start && dayjs(start).isSame(loaded.start, 'minute'));
  if (!(isScheduled ?? (loaded.isScheduled || isMoved)))
    Object.assign(request, { scheduledDate: '', isInProgress: 1 });

  const before = loaded.request;
  if (!before) return request;
  // Only what was there can be emptied: the phone may just not know it.
  for (const field of CLEARABLE_FIELDS) if (before[field]) request[field] ??= '';
  // A draft holds the position only of an address that was searched for or verified.
  if (PLACE_FIELDS.some((field) => request[field] && request[field] !== before[field])) {
    request.latitude ??= 0;
    request.longitude ??= 0;
  }
  if (request.closingDate === before.closingDate) delete request.closingDate;
  return request;
}
