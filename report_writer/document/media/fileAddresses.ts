import type { Change } from '../change';
import type { MediaItem } from '../types';
import { isUploaded } from './items';
import { mapUses } from './walk';

/** `sent` is the same photo as `waiting`, or an edit of it. */
const hasFileOf = (sent: MediaItem, waiting: MediaItem) =>
  sent.name === waiting.name || (sent.edited && !waiting.edited && sent.orginName === waiting.name);

/**
 * Gives a waiting item the file of an uploaded one with the same id. "Inspection Details" are copied to another
 * template with the photos that wait on other devices, and those devices upload them only for the old copy.
 */
export const takeFileAddresses: Change = (report) => {
  const sent = new Map<string, MediaItem>();
  const waiting = new Set<string>();
  mapUses(report, ({ item, isLive }) => {
    if (isUploaded(item)) sent.set(item.id, item);
    else if (isLive) waiting.add(item.id);
    return item;
  });
  if (![...waiting].some((id) => sent.has(id))) return report;
  return mapUses(report, ({ item, isLive }) => {
    const twin = isLive && !isUploaded(item) && sent.get(item.id);
    if (!twin || !hasFileOf(twin, item)) return item;
    const { description, order, is_deleted, updated_at } = item;
    return { ...twin, description, order, is_deleted, updated_at };
  });
};
