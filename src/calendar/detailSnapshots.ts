import { EVENT, RADON, SCHEDULED_INSPECTION } from '@/foundation/appConstants';
import { setObjectData } from '@/foundation/keyValueStorage';
import {
  EVENT_DETAIL_STORAGE,
  INSPECTION_DETAIL_STORAGE,
  RADON_DETAIL_STORAGE,
} from '@/foundation/storageKeys';
import type { CalendarEvent } from './calendarEventModel';

function keyOf({ type, id, intId, radonOrderId }: CalendarEvent): string | undefined {
  if (type === SCHEDULED_INSPECTION) return `${INSPECTION_DETAIL_STORAGE}${intId}`;
  if (type === RADON) return `${RADON_DETAIL_STORAGE}${radonOrderId}`;
  return type === EVENT ? `${EVENT_DETAIL_STORAGE}${id}` : undefined;
}

/** Stores each appointment as it was last shown. To be called when a day was loaded, never while drawing. */
export function keepDetailSnapshots(entries: readonly CalendarEvent[]): void {
  for (const entry of entries) {
    const key = keyOf(entry);
    if (key) setObjectData(key, entry);
  }
}
