import type { PushMessage } from '@/platform/push/types';
import { deleteInspectionCache, deleteOtherEventCache } from '@/store/calendar/cacheSlice';
import { fetchHomeData } from '@/store/calendar/homeAppointments';
import { rebuildCalendar } from '@/store/calendar/rebuildCalendar';
import type { AppStore } from '@/store/createStore';

interface Change {
  /** Removes the changed record from the cache. */
  forget: (data: PushMessage['data']) => { type: string };
  /** Whether it may change the next appointment. */
  isHomeData: boolean;
}

const forgetOrder: Change['forget'] = ({ orderUUID = '' }) => deleteInspectionCache(orderUUID);
const forgetEvent: Change['forget'] = ({ eventId = '' }) => deleteOtherEventCache(eventId);

/** The changes at the office that are reported by push messages, by the message's title. */
const changes: Record<string, Change> = {
  'Order Updated --->': { forget: forgetOrder, isHomeData: true },
  'Order Deleted': { forget: forgetOrder, isHomeData: false },
  'Event Updated': { forget: forgetEvent, isHomeData: true },
  'Event Deleted': { forget: forgetEvent, isHomeData: true },
};

/** Brings the calendar up to date after a change at the office. */
export async function followPushMessage({ dispatch }: AppStore, { data }: PushMessage): Promise<void> {
  const change = changes[data.title ?? ''];
  if (!change) return;
  dispatch(rebuildCalendar());
  dispatch(change.forget(data));
  if (change.isHomeData) await fetchHomeData(dispatch);
}
