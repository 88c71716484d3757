import { EVENT, RADON, SCHEDULED_INSPECTION } from '@/foundation/constants/appConstants';
import { removeByPrefix, setObjectData } from '@/foundation/storage/keyValueStorage';
import {
  EVENT_DETAIL_STORAGE,
  INSPECTION_DETAIL_STORAGE,
  RADON_DETAIL_STORAGE,
} from '@/foundation/storage/storageKeys';
import type { CalendarEvent } from './calendarEventModel';

function keyOf({ type, id, intId, radonOrderId }: CalendarEvent): string | undefined {
  if (type === SCHEDULED_INSPECTION) return `${INSPECTION_DETAIL_STORAGE}${intId}`;
  if (type === RADON) return `${RADON_DETAIL_STORAGE}${radonOrderId}`;
  return type === EVENT ? `${EVENT_DETAIL_STORAGE}${id}` : undefined;
}

let newest: readonly CalendarEvent[] = [];

/**
 * Stores each appointment as it was last shown, in the background and one after the other: a company's day has
 * hundreds. A call for another day ends it.
 */
export async function keepDetailSnapshots(entries: readonly CalendarEvent[]): Promise<void> {
  newest = entries;
  for (const entry of entries) {
    await new Promise((resolve) => setTimeout(resolve, 10));
    if (newest !== entries) return;
    const key = keyOf(entry);
    if (key) setObjectData(key, entry);
  }
}

/**
 * Call it at a change of company: snapshots hold clients' names and phones. It also ends a running
 * `keepDetailSnapshots`.
 */
export function removeDetailSnapshots(): Promise<void> {
  newest = [];
  return removeByPrefix([INSPECTION_DETAIL_STORAGE, RADON_DETAIL_STORAGE, EVENT_DETAIL_STORAGE]);
}
