import { isDeleted, listOf, live } from '../find';
import type { Report } from '../types';
import type { AnyMedia } from './items';
import { mapUses } from './mapUses';

/** A file wherever the report holds it. */
interface HeldFile {
  item: AnyMedia;
  /** Neither the item nor anything above it is deleted. */
  isLive: boolean;
}

/** Also deleted photos, but not attachments that the inspector has deleted: those are taken out of the queue. */
export function filesOf(report: Report): HeldFile[] {
  const items: AnyMedia[] = [
    ...listOf<AnyMedia>(report.report_media_library_files),
    ...live(report.attachments),
    ...(report.cover_photo ? [report.cover_photo] : []),
  ];
  const held = items.map((item) => ({ item, isLive: !isDeleted(item) }));
  mapUses(report, ({ item, isLive }) => {
    held.push({ item, isLive });
    return item;
  });
  return held;
}
