import type { Change } from '../change';
import type { MediaItem } from '../types';
import { isUploaded } from './items';
import { mapUses, type Use } from './mapUses';

/** Copies of an item in several templates have the same key. A copy in another line has its own. */
const keyOf = ({ item, target }: Use): string =>
  JSON.stringify([item.id, target.type, target.at?.category, target.at?.line, target.at?.comment]);

/** `sent` is the same photo as `waiting`, or an edit of it. */
const hasFileOf = (sent: MediaItem, waiting: MediaItem) =>
  sent.name === waiting.name || (sent.edited && !waiting.edited && sent.orginName === waiting.name);

/**
 * "Inspection Details" are copied to another template with the photos that wait on other devices, and those devices
 * upload them only for the old copy. This gives the file to the new copy too.
 */
export const takeFileAddresses: Change = (report) => {
  const waiting = new Set<string>();
  mapUses(report, (use) => {
    if (use.isLive && !isUploaded(use.item)) waiting.add(keyOf(use));
    return use.item;
  });
  if (waiting.size === 0) return report;

  const sent = new Map<string, MediaItem>();
  mapUses(report, (use) => {
    if (isUploaded(use.item) && waiting.has(keyOf(use))) sent.set(keyOf(use), use.item);
    return use.item;
  });
  if (sent.size === 0) return report;

  return mapUses(report, (use) => {
    const { item, isLive } = use;
    const twin = isLive && !isUploaded(item) && sent.get(keyOf(use));
    if (!twin || !hasFileOf(twin, item)) return item;
    const { description, order, is_deleted, updated_at } = item;
    return { ...twin, description, order, is_deleted, updated_at };
  });
};
