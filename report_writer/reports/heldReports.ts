import { device } from '@/platform/device';
import { listeners } from '@/platform/listeners';
import type { Report } from '../document/types';
import { HeldReport } from './HeldReport';

/** The open report, and the five that a bulk sync works on at once. */
const KEPT_IN_MEMORY = 6;

const reports = new Map<string, HeldReport>();
/** The guids that were used last, the newest at the end. */
const recent = new Set<string>();

/**
 * How many listeners each report has. Those with one stay in memory. A report that was closed keeps its entry: work on
 * its photos may still be running.
 */
export const watchers = new Map<string, number>();
export const versions = listeners<[guid: string, report: Report | undefined]>();

export function heldReport(guid: string): HeldReport {
  const held = reports.get(guid) ?? new HeldReport(guid);
  reports.set(guid, held);
  recent.delete(guid);
  recent.add(guid);
  for (const old of [...recent].slice(0, -KEPT_IN_MEMORY)) {
    if (!watchers.get(old)) reports.get(old)?.release();
    if (!reports.get(old)?.report) recent.delete(old);
  }
  return held;
}

export const heldReports = (): HeldReport[] => [...reports.values()];

device.onUnload(() => heldReports().some((held) => held.isWritingEdits));

/** Removes all reports from memory and drops the writes that wait, as the end of the app does. */
export async function forgetDocuments(): Promise<void> {
  const all = heldReports();
  reports.clear();
  recent.clear();
  await Promise.all(all.map((held) => held.forget()));
  for (const { guid } of all) versions.tell(guid, undefined);
}
