/** The paths of a report's files, and how the items that wait for a file become "online". */
import type { Company, Record_, Store, Value } from '../../contract.ts';
import { isRecord } from '../../office/values.ts';
import {
  formValue,
  type Kind,
  keyOf,
  libraryFile,
  mediaItem,
  nodesIn,
  reportLists,
  withList,
} from './nodes.ts';
import { addSeconds } from './stamps.ts';

/** A path below `bucket_url`. The app appends it to that address as it is, so each part is escaped here. */
export const pathOf = (...parts: (Value | undefined)[]): string =>
  parts.map((part) => encodeURIComponent(String(part).toWellFormed())).join('/');

export const thumbnailOf = (path: string): string => path.replace(/[^/]*$/, 'thumbnail/$&');

/**
 * The uuids of template, category, line and comment above an item, as far as there are any. An upload reaches only
 * the item at the place that it names: another one with the same id keeps waiting.
 */
type Place = Value[];

export const itemPath = (company: Company, guid: string, place: Place, { id, name }: Record_): string =>
  pathOf(company, guid, 'items', place.join('.') || 'report', id, name);

/** The uploaded files of one report. */
interface Files {
  /** The path of the file that an item names, when it has arrived. */
  ofItem(item: Record_, place: Place): string | undefined;
  /** The fields that describe the file of a library entry. */
  ofLibrary(uuid: Value | undefined): Record_ | undefined;
  thumbnail(path: string): string | null;
}

export function filesOf(store: Store, company: Company, guid: string): Files {
  const folder = pathOf(company, guid);
  const rows = store.rows(
    'SELECT path, name, type FROM file WHERE company = ? AND path > ? AND path < ?',
    ...[company, `${folder}/`, `${folder}0`],
  );
  const paths = new Set(rows.map(({ path }) => path));
  const thumbnail = (path: string) => (paths.has(thumbnailOf(path)) ? thumbnailOf(path) : null);
  return {
    thumbnail,
    ofItem(item, place) {
      const path = itemPath(company, guid, place, item);
      return paths.has(path) ? path : undefined;
    },
    ofLibrary(uuid) {
      const file = rows.find(({ path, name }) => path === pathOf(company, guid, 'library', uuid, name));
      if (!file) return undefined;
      const path = String(file.path);
      return {
        name: String(file.name),
        media_type: String(file.type),
        filetype: String(file.type).includes('image') ? 'image' : 'video',
        online_url: path,
        thumbnail_url: thumbnail(path) ?? path,
        online: 'online',
        edited: false,
      };
    },
  };
}

/**
 * A stamp one second later is newer than the device's "offline" copy, but older than a caption that was typed during
 * the upload.
 */
function aSecondLater(node: Record_): Record_ {
  const updated_at = addSeconds(node.updated_at, 1);
  return updated_at ? { ...node, updated_at } : node;
}

function completeItem(files: Files, item: Value | undefined, place: Place): Record_ | undefined {
  if (!isRecord(item) || item.online !== 'offline') return undefined;
  const path = files.ofItem(item, place);
  return path
    ? aSecondLater({ ...item, online: 'online', onlineUrl: path, thumbnail: files.thumbnail(path) })
    : undefined;
}

function completeNode(files: Files, kind: Kind, node: Record_, above: Place): Record_ {
  if (kind === mediaItem) return completeItem(files, node, above) ?? node;
  if (kind === libraryFile) {
    const file = node.online === 'offline' && files.ofLibrary(node.uuid);
    if (!file) return node;
    return aSecondLater({ ...node, ...file, onlineUrl: file.online_url!, thumbnail: file.thumbnail_url! });
  }
  // Devices compare the stamp of the nameplate or form value, not that of the image in it.
  if (node.type === 'Nameplate' && isRecord(node.data)) {
    const image = completeItem(files, node.data.image, above);
    if (image) return aSecondLater({ ...node, data: { ...node.data, image } });
  }
  const signature = kind === formValue && completeItem(files, node.value, above);
  const place = kind.isPlace ? [...above, keyOf(kind, node)] : above;
  return signature
    ? aSecondLater({ ...node, value: signature })
    : completeLists(files, kind.children?.(node) ?? {}, node, place);
}

function completeLists(files: Files, lists: Record<string, Kind>, holder: Record_, place: Place): Record_ {
  let node = holder;
  for (const [field, kind] of Object.entries(lists)) {
    if (!Array.isArray(holder[field])) continue;
    node = withList(
      node,
      field,
      nodesIn(holder[field]).map((child) => completeNode(files, kind, child, place)),
    );
  }
  return node;
}

/** Marks as "online" every item whose file has arrived. */
export function completeMedia(files: Files, report: Record_): Record_ {
  const cover_photo = completeItem(files, report.cover_photo, []);
  return completeLists(files, reportLists, cover_photo ? { ...report, cover_photo } : report, []);
}
