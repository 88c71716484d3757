import type { PushMessage } from '@/platform/push/types';
import { deleteInspectionCache, deleteOtherEventCache } from '@/store/calendar/cacheSlice';
import {
  onFetchAppointmentCount,
  onFetchLastAppointment,
  onFetchNextAppointment,
} from '@/store/calendar/homeSlices';
import { fetchHomeData } from '@/store/calendar/nextAppointment';
import { rebuildCalendar } from '@/store/calendar/rebuildCalendar';
import type { AppStore } from '@/store/createStore';

/** Removes the changed record from the cache. */
type Forget = (data: PushMessage['data']) => { type: string };

const forgetOrder: Forget = ({ orderUUID = '' }) => deleteInspectionCache(orderUUID);
const forgetEvent: Forget = ({ eventId = '' }) => deleteOtherEventCache(eventId);

/** The changes at the office that are reported by push messages, by the message's title. */
const changes = new Map<string | undefined, Forget>([
  ['Order Updated --->', forgetOrder],
  ['Order Deleted', forgetOrder],
  ['Event Updated', forgetEvent],
  ['Event Deleted', forgetEvent],
]);

/** Brings the calendar and the home page up to date after a change at the office. */
export function followPushMessage({ dispatch }: AppStore, { data }: PushMessage): void {
  const forget = changes.get(data.title);
  if (!forget) return;
  dispatch(forget(data));
  dispatch(rebuildCalendar());
  if (data.title === 'Order Deleted') return;
  dispatch(onFetchAppointmentCount({ range: 'Today', count: 0 }));
  dispatch(onFetchNextAppointment({}));
  dispatch(onFetchLastAppointment({}));
  void fetchHomeData(dispatch);
}
