import type { PushMessage } from '@/platform/push/types';
import { deleteInspectionCache, deleteOtherEventCache } from '@/store/calendar/cacheSlice';
import { rebuildCalendar } from '@/store/calendar/rebuildCalendar';
import type { AppStore } from '@/store/createStore';

/** Removes the changed record from the cache. */
type Forget = (data: PushMessage['data']) => { type: string };

const forgetOrder: Forget = ({ orderUUID = '' }) => deleteInspectionCache(orderUUID);
const forgetEvent: Forget = ({ eventId = '' }) => deleteOtherEventCache(eventId);

/** The changes at the office that are reported by push messages, by the message's title. */
const changes: Record<string, Forget> = {
  'Order Updated --->': forgetOrder,
  'Order Deleted': forgetOrder,
  'Event Updated': forgetEvent,
  'Event Deleted': forgetEvent,
};

/** Brings the calendar and the home page up to date after a change at the office. */
export function followPushMessage({ dispatch }: AppStore, { data }: PushMessage): void {
  const forget = changes[data.title ?? ''];
  if (!forget) return;
  dispatch(forget(data));
  dispatch(rebuildCalendar());
}
