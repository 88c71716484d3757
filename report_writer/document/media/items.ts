import type { Change } from '../change';
import { live } from '../find';
import { inOrder } from '../inOrder';
import { selecting } from '../narrative/selecting';
import type { MediaItem, Report, ReportMediaLibraryFile } from '../types';
import { fittedTo, holdsOne, isFormTarget, type MediaTarget, storedMedia, withStoredMedia } from './targets';

/** An item, or an entry of the report's library: those from the service lack `id`, `filetype` and `online`. */
export type AnyMedia = MediaItem | ReportMediaLibraryFile;

export const isVideo = (item: AnyMedia): boolean =>
  Boolean((item.filetype || (item as ReportMediaLibraryFile).media_type)?.includes('video'));

export const isUploaded = (item: AnyMedia): boolean => (item.online ?? 'online') === 'online';

const hasOrder = ({ order }: MediaItem) => Number.isFinite(Number.parseFloat(String(order)));

/** Items without `order` keep their places; the others are sorted among themselves. */
function byOrder(items: MediaItem[]): MediaItem[] {
  const sorted = items.filter(hasOrder).sort((one, other) => Number(one.order) - Number(other.order));
  return items.map((item) => (hasOrder(item) ? (sorted.shift() ?? item) : item));
}

/** The items that are not deleted, as screens show them. Empty when the target is gone. */
export function mediaOf(report: Report, target: MediaTarget): MediaItem[] {
  const items = live(storedMedia(report, target));
  return isFormTarget(target) ? items : byOrder(items);
}

/** Also a deleted one. A copied line shares the ids of uploaded items, so only the target is searched. */
export const findMedia = (report: Report, target: MediaTarget, id: string): MediaItem | undefined =>
  storedMedia(report, target).find((item) => item.id === id);

const changeList =
  (target: MediaTarget, next: (items: MediaItem[]) => MediaItem[]): Change =>
  (report) =>
    withStoredMedia(target, next(storedMedia(report, target)))(report);

/** For what the inspector enters: it puts a narrative comment into the report. */
const enterInList = (target: MediaTarget, next: (items: MediaItem[]) => MediaItem[]): Change =>
  target.type === 'comment' ? selecting(target.at, changeList(target, next)) : changeList(target, next);

/**
 * Appends the items, or in the library puts them in front. One whose id is there replaces that item. Throws when
 * the target is gone.
 */
export function placeMedia(target: MediaTarget, items: readonly MediaItem[]): Change {
  if (items.length === 0) return (report) => report;
  const placed = items.map((item) => fittedTo(target, item));
  return enterInList(target, (old) => {
    if (holdsOne(target)) return placed.slice(-1);
    const kept = old.map((item) => placed.find(({ id }) => id === item.id) ?? item);
    const added = placed.filter((item) => !old.some(({ id }) => id === item.id));
    return target.type === 'RML' ? [...added, ...kept] : [...kept, ...added];
  });
}

/** Throws when the item is gone. */
export const changeMedia = (target: MediaTarget, id: string, next: (item: MediaItem) => MediaItem): Change =>
  enterInList(target, (items) => {
    if (!items.some((item) => item.id === id)) throw new Error('Media not found.');
    return items.map((item) => (item.id === id ? next(item) : item));
  });

/** Items that came meanwhile follow those of `ids`, and the deleted ones stay behind them. */
export const orderMedia = (target: MediaTarget, ids: readonly string[]): Change =>
  changeList(target, (items) => inOrder(items, ids, 0, ({ id }) => id));

export const deleteMedia = (target: MediaTarget, ids: readonly string[]): Change =>
  changeList(target, (items) =>
    items.map((item) => (ids.includes(item.id) ? { ...item, is_deleted: 1 } : item)),
  );
