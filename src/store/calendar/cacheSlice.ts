import type { CalendarEvent } from '@/calendar/calendarEventModel';
import * as types from '@/foundation/constants/appConstants';
import type { Action } from '@/foundation/sliceKinds';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { PacDetail } from '@/orders/details/pacDetail';

/** A day that calendars know, as "YYYY-MM-DD"; when it is dropped, they load again. */
interface CachedDay {
  date: string;
}

interface Cached {
  CACHE_INSPECTION: InspectionDetail;
  CACHE_INSPECTION_PAC: PacDetail;
  CACHE_OTHER_EVENT: CalendarEvent;
  CACHE_RADON: CalendarEvent;
  CACHE_CALENDAR_EVENTS: CachedDay;
}
type CacheType = keyof Cached;

/** What the detail screens and the calendar have already loaded. */
export interface CacheState {
  cachedData: { [type in CacheType]: Readonly<Record<string, Cached[type]>> };
}

const initial: CacheState = {
  cachedData: {
    [types.CACHE_INSPECTION]: {},
    [types.CACHE_INSPECTION_PAC]: {},
    [types.CACHE_OTHER_EVENT]: {},
    [types.CACHE_RADON]: {},
    [types.CACHE_CALENDAR_EVENTS]: {},
  },
};

interface Entry {
  key: string;
  value?: unknown;
}

/** The bucket of each action that deletes. */
const deletes: Record<string, CacheType> = {};

/** The actions that store a value under its key and that delete whatever has the given text in its key. */
function cached<Type extends CacheType>(
  type: Type,
  deleteType: string,
  entryOf: (given: Cached[Type]) => Entry,
) {
  deletes[deleteType] = type;
  return [
    (given: Cached[Type]) => ({ type, payload: entryOf(given) }),
    (key: string) => ({ type: deleteType, payload: { key } }),
  ] as const;
}

const byId = (value: { id: string }): Entry => ({ key: value.id, value });

export const [createInspectionCache, deleteInspectionCache] = cached(
  types.CACHE_INSPECTION,
  types.CACHE_INSPECTION_DELETE,
  byId,
);
export const [createInspectionPACCache, deleteInspectionPACCache] = cached(
  types.CACHE_INSPECTION_PAC,
  types.CACHE_INSPECTION_PAC_DELETE,
  byId,
);
export const [createOtherEventCache, deleteOtherEventCache] = cached(
  types.CACHE_OTHER_EVENT,
  types.CACHE_OTHER_EVENT_DELETE,
  byId,
);
export const [createRadonCache, deleteRadonCache] = cached(types.CACHE_RADON, types.CACHE_RADON_DELETE, byId);
export const [createCalendarEventCache, deleteCalendarEventCache] = cached(
  types.CACHE_CALENDAR_EVENTS,
  types.CACHE_CALENDAR_EVENTS_DELETE,
  (value) => ({ key: value.date, value }),
);

export function cacheReducer(state: CacheState = initial, action: { type: string }): CacheState {
  const type = deletes[action.type] ?? action.type;
  const bucket = state.cachedData[type as CacheType];
  if (!bucket) return state;
  const { key, value } = (action as Action<Entry>).payload;
  const changed =
    action.type === type
      ? { ...bucket, [key]: value }
      : Object.fromEntries(Object.entries(bucket).filter(([stored]) => !stored.includes(key)));
  return { cachedData: { ...state.cachedData, [type]: changed } };
}
