import { dayjs } from '@/foundation/format/dates';
import { type EditOrderRequestType, newOrderEdit } from '@/orders/requests/orderRequest';
import type { OrderFilledData } from './drafts';
import { extractedData } from './extractedData';

/** The request that saves the draft of a stored order. */
export async function orderEditRequest(
  orderUUID: string,
  draft: OrderFilledData,
): Promise<EditOrderRequestType> {
  const request = newOrderEdit(orderUUID);
  await extractedData(request, draft, draft.FEES.orderFees);
  const loaded = draft.EDIT_SETTINGS?.loaded;
  if (!loaded) return request;
  // The builder's default of an hour is for new orders: one that is only radon has no duration.
  request.duration = draft.BOOK_INSPECTION_DURATION.duration ?? 0;
  for (const field of loaded.filled) request[field] ??= '';
  const start = draft.BOOK_INSPECTION_TIME.timeSlot?.startTime;
  const isMoved = Boolean(start) && !(loaded.start && dayjs(start).isSame(loaded.start, 'minute'));
  return loaded.isScheduled || isMoved ? request : { ...request, scheduledDate: '', isInProgress: 1 };
}
