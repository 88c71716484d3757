import { files } from '@/platform/files';
import { readRows } from '../database/db';
import { type AnyMedia, isUploaded } from '../document/media/items';
import { filesOf } from '../document/media/reportFiles';
import type { Report } from '../document/types';
import { logFailure } from '../foundation/errorLog';
import { fileNameOf, orderFile, removeOrderFolder } from '../media/folders';
import { dropDocument } from '../reports/dropping';
import { checkInspections } from './checkInspections';
import { pullReport } from './pull';
import { isKnownAtService } from './reportTimes';
import { inSession } from './session';

/** Each report is read whole, which takes a moment of the screens' thread. */
const MOST_AT_A_SYNC = 25;

/** Reports that had to stay, for as long as the app runs. */
const staying = new Set<string>();

/**
 * The original of an edited photo can be restored only from this device, unless the item says that the service has it.
 * Rejects when the file can't be looked up: that must not count as missing.
 */
const holdsOriginalOf = async (guid: string, { edited, isOriginUploaded, OriginlocalUrl }: AnyMedia) =>
  Boolean(edited && !isOriginUploaded && OriginlocalUrl) &&
  files.exists(orderFile(guid, fileNameOf(String(OriginlocalUrl))));

/** Whether the service can give back every file. */
async function isWhollyUploaded(guid: string, report: Report): Promise<boolean> {
  const items = filesOf(report).map(({ item }) => item);
  if (!items.every(isUploaded)) return false;
  for (const item of items) if (await holdsOriginalOf(guid, item)) return false;
  return true;
}

const failed = (error: unknown) => {
  logFailure(error, 'dropReportsWithoutOrder', 'dropReportsWithoutOrder');
  return false;
};

/**
 * Pulls the report first. Since the last pull a colleague may have replaced, at the service, a nameplate whose number only
 * this device has. The merge puts that back as an unsent edit, so the report stays.
 */
async function dropReport(guid: string, signal: AbortSignal): Promise<boolean> {
  if ((await pullReport(guid, { signal })) !== 'merged') return false;
  return dropDocument(guid, async (report) => {
    if (!(await isKnownAtService(guid)) || !(await isWhollyUploaded(guid, report))) return false;
    await removeOrderFolder(guid);
    return true;
  });
}

/** See `sync/index.ts`. Never rejects. */
export const dropReportsWithoutOrder = (orders: readonly string[], signal: AbortSignal): Promise<unknown> =>
  inSession(async (session) => {
    const ends = AbortSignal.any([signal, session]);
    const kept = new Set([...orders, ...staying]);
    const guids = (await readRows('InspectionReportWriter', {}, ['guid'])).map(({ guid }) => String(guid));
    const without = guids.filter((guid) => !kept.has(guid));
    // Those that have to stay must not keep the others from being looked at, also after many short starts.
    const first = Date.now() % Math.max(without.length, 1);
    const old = [...without.slice(first), ...without.slice(0, first)].slice(0, MOST_AT_A_SYNC);
    // Since the last pull the service may have lost a report.
    const checks = old.length > 0 && (await checkInspections(old, ends));
    if (!Array.isArray(checks)) return;
    const held = new Set(checks.flatMap((check) => (check.isRWDataPresent === true ? [check.guid] : [])));
    for (const guid of old) {
      if (ends.aborted) return;
      if (!held.has(guid) || !(await dropReport(guid, ends).catch(failed))) staying.add(guid);
    }
  }).catch(failed);
