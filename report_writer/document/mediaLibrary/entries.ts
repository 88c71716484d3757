import { isDeleted } from '../find';
import type { AnyMedia } from '../media/items';
import type { Use } from '../media/mapUses';
import type { MediaItem, Report, ReportMediaLibraryFile } from '../types';
import { usesOf } from './uses';

/** One version of a photo or video, however often the report holds it: the original, or one of its edits. */
export interface LibraryEntry {
  /** The same at every gathering. */
  key: string;
  item: AnyMedia;
  /** "original": only an edit of it is in the report, and `item` is made from that. */
  source: 'file' | 'use' | 'original';
  isEdit: boolean;
  /** Its live uses. */
  times_used: number;
  isUserMade: boolean;
}

/** Shared by all versions and copies. */
export const mediaKey = (item: AnyMedia): string => item.uuid || String(item.id);

export const versionKey = (item: AnyMedia): string => `${mediaKey(item)} ${item.name ?? ''}`;

/** The bit of `is_deleted_from_rml` that takes an edit, or an original, out of the library. */
export const withdrawalBit = (isEdit: boolean): number => (isEdit ? 2 : 1);

const isWithdrawn = (item: AnyMedia, isEdit: boolean) =>
  (Number(item.is_deleted_from_rml) & withdrawalBit(isEdit)) !== 0;

/** An edit that was placed from the library has `edited` false, and is known by its name. */
export const editKeysOf = (uses: readonly Use[]): Set<string> =>
  new Set(uses.filter(({ item }) => item.edited === true).map(({ item }) => versionKey(item)));

const asFile = (file: ReportMediaLibraryFile): AnyMedia => ({
  ...file,
  filetype: file.filetype || (file.media_type?.includes('image') ? 'image' : 'video'),
  online: file.online || 'online',
  edited: false,
  is_report_media_library_file: true,
});

/** `OriginUrl` is a path at the service only with `isOriginUploaded`; otherwise it names a file on some phone. */
function originalOf(edit: MediaItem & { OrginName?: string }): MediaItem {
  const { online_url: _, thumbnail_url: __, ...kept } = edit;
  const file = (edit.isOriginUploaded ? edit.OriginUrl : edit.OriginlocalUrl) ?? '';
  return {
    ...kept,
    ...(edit.isOriginUploaded ? { online: 'online', onlineUrl: file } : { online: 'offline', onlineUrl: '' }),
    name: edit.OrginName || edit.orginName,
    url: file,
    newUrl: file,
    localUrl: file,
    thumbnail: edit.OriginThumbnail,
    edited: false,
    editCount: 0,
  };
}

/** The library's own files, then the edits with their originals, then the other uses. */
function entriesOf(report: Report, uses: readonly Use[], editKeys: ReadonlySet<string>): LibraryEntry[] {
  const entries = new Map<string, LibraryEntry>();
  const offer = (item: AnyMedia, source: LibraryEntry['source']) => {
    const key = versionKey(item);
    const known = entries.get(key);
    const isEdit = source === 'use' && editKeys.has(key);
    if (known) known.isUserMade ||= source === 'use';
    else if (!isWithdrawn(item, isEdit)) {
      const isUserMade = source === 'original' || item.isUserMade === true;
      entries.set(key, { key, item, source, isEdit, times_used: 0, isUserMade });
    }
  };

  for (const file of report.report_media_library_files ?? []) offer(asFile(file), 'file');
  for (const { item } of uses) {
    if (item.edited !== true) continue;
    const original = originalOf(item);
    if (original.name && !editKeys.has(versionKey(original))) offer(original, 'original');
    // The library shows an edit with the time and the user of its last change.
    offer({ ...item, created_at: item.updated_at, uploaded_by: item.edited_by }, 'use');
  }
  for (const { item } of uses) if (item.edited === false) offer(item, 'use');

  for (const { item, isLive } of uses) {
    const entry = isLive && entries.get(versionKey(item));
    if (entry) entry.times_used++;
  }
  return [...entries.values()];
}

/** All that the grid can show. Of two media with one name it is the first. */
export function libraryOf(report: Report): LibraryEntry[] {
  const uses = usesOf(report);
  const names = new Set<string>();
  return entriesOf(report, uses, editKeysOf(uses)).filter(({ key, item }) => {
    const name = item.name || key;
    return !names.has(name) && names.add(name);
  });
}

/** Time stamps compare as texts. */
export const laterFirst = (one = '', other = ''): number => (one === other ? 0 : other > one ? 1 : -1);

/** What the delete screen offers, the last changed first. Photos that only introductions hold are left out. */
export function deleteListOf(report: Report): LibraryEntry[] {
  const all = usesOf(report);
  const uses = all.filter(({ target }) => target.type !== 'introductory_text_media');
  const lastUsed = new Map<string, string>();
  for (const { item } of uses)
    if (!isDeleted(item) && laterFirst(item.updated_at, lastUsed.get(mediaKey(item))) < 0)
      lastUsed.set(mediaKey(item), item.updated_at ?? '');

  return entriesOf(report, uses, editKeysOf(all))
    .map((entry) => {
      const { item, source } = entry;
      // The latest use of a media counts for the first of its stored versions only.
      const used = source === 'original' ? undefined : lastUsed.get(mediaKey(item));
      if (used) lastUsed.delete(mediaKey(item));
      return { entry, stamp: laterFirst(used, item.updated_at) < 0 ? used : item.updated_at };
    })
    .sort((one, other) => laterFirst(one.stamp, other.stamp))
    .map(({ entry }) => entry);
}
