import { files } from '@/platform/files';
import { newUuid } from '@/platform/uuid';
import type { Statement } from '../database/statements';
import { duplicateOf } from '../document/categories/copies';
import type { Change } from '../document/change';
import type { Place } from '../document/find';
import { isUploaded } from '../document/media/items';
import { mapTemplate, type Visit } from '../document/media/mapUses';
import type { MediaTarget } from '../document/media/targets';
import { importTemplates } from '../document/templates/addTemplates';
import { type Arrangement, arrangeTemplates } from '../document/templates/arrangeTemplates';
import type { InspectionTemplate, MediaItem, Report } from '../document/types';
import { fileNameOf, isInOrderFolder, mayBeSent, orderFile } from './folders';
import { rowOf } from './rowOf';
import { queueUpload } from './uploadQueue';

type WithUploads<Copy> = Copy extends object ? Copy & { uploads: Statement[] } : undefined;

interface Options {
  /** Where the file of a waiting item lies on this device; nothing when it waits on another one. */
  find?(file: string): Promise<string | undefined>;
  /** A photo that waits on another device stays in the copy, with its id. */
  keepsOthers?: boolean;
}

/** A file that can't be checked is queued: a needless row costs less than a lost photo. */
const findHere = async (guid: string, file: string) =>
  mayBeSent(guid, file) && (await files.exists(file).catch(() => true)) ? file : undefined;

/**
 * A change that copies photos, with the queue rows to write alongside. An upload reaches only the place that its row
 * names, so an item whose file still waits on this device gets an id and a row of its own. One that waits on another
 * device would stay blank, and is left out.
 */
async function copyWithUploads<Copy extends { insert: Change } | undefined>(
  newest: () => Report,
  copy: (report: Report, visit: Visit) => Copy,
  { find = (file) => findHere(newest().guid, file), keepsOthers }: Options = {},
): Promise<WithUploads<Copy>> {
  const found = new Map<string, string | undefined>();
  copy(newest(), ({ item, isLive }) => {
    if (isLive && !isUploaded(item)) found.set(item.newUrl ?? '', undefined);
    return item;
  })?.insert(newest());
  for (const file of found.keys()) if (file) found.set(file, await find(file));

  const renewed = new Map<string, [MediaTarget, MediaItem]>();
  const report = newest();
  const made = copy(report, ({ item, target, isLive }) => {
    const source = item.newUrl ?? '';
    // Not in `found`: the photo was taken after the files were looked up.
    if (!isLive || isUploaded(item) || !found.has(source)) return item;
    const file = found.get(source);
    if (!file) return keepsOthers ? item : undefined;
    // `editDocument` may run the change again, and the ids must be those of the rows.
    const key = JSON.stringify([item.id, target]);
    const id = renewed.get(key)?.[1].id ?? newUuid();
    const own = { ...item, id, ...(file !== source && { url: file, newUrl: file, localUrl: file }) };
    renewed.set(key, [target, own]);
    return own;
  });
  if (!made) return undefined as WithUploads<Copy>;
  // `rowOf` looks the target up, so it needs the report that holds the copy.
  const withCopy = made.insert(report);
  const uploads = [...renewed.values()].map(([target, item]) => queueUpload(rowOf(withCopy, target, item)));
  return { ...made, uploads } as WithUploads<Copy>;
}

/** A copy of a category or line. */
export const duplicateWithUploads = (newest: () => Report, at: Place) =>
  copyWithUploads(newest, (report, visit) => duplicateOf(report, at, visit));

/** "Inspection Details" may be copied to another template; their photos can't be left out of the report. */
export const arrangeWithUploads = (newest: () => Report, arrangement: Arrangement) =>
  copyWithUploads(newest, (_, visit) => ({ insert: arrangeTemplates(arrangement, visit) }), {
    keepsOthers: true,
  });

/** Copies of another order's templates. Their waiting files are brought into this order's folder. */
export const importWithUploads = (
  newest: () => Report,
  source: Pick<Report, 'guid' | 'inspectorFlagList'>,
  templates: InspectionTemplate[],
) =>
  copyWithUploads(
    newest,
    (_, visit) => {
      const copies = templates.map((template) => mapTemplate(template, true, visit));
      return { insert: importTemplates(copies, source.inspectorFlagList ?? []) };
    },
    {
      async find(file) {
        if (!(await isInOrderFolder(source.guid, file))) return undefined;
        const own = orderFile(newest().guid, fileNameOf(file));
        if (own !== file) await files.copy(file, own);
        return own;
      },
    },
  );
