import { unsentGuids } from '../database/maintenance';
import type { Report } from '../document/types';
import { heldReport, watchers } from './heldReports';

/**
 * Takes a report off the device. False, with nothing changed, when it was open since the app's start, when anything of
 * it is unsent, or when `prepare` says no. Nobody can open or change it meanwhile. `prepare` removes its files: when the
 * app ends before the row is gone, the report shows the service's files.
 */
export function dropDocument(guid: string, prepare: (report: Report) => Promise<boolean>): Promise<boolean> {
  const held = heldReport(guid);
  return held.alone(async () => {
    if (!held.report || held.isEdited || held.isUnwritten || watchers.has(guid)) return false;
    if ((await unsentGuids()).includes(guid) || !(await prepare(held.report))) return false;
    await held.drop();
    return true;
  });
}
