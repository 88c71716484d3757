import { notices } from '@/platform/notices';
import type { Off } from '@/platform/types';
import type { Statement } from '../database/statements';
import type { Change } from '../document/change';
import { stampEdit } from '../document/stampEdit';
import { stampNow } from '../document/stamps';
import type { Report } from '../document/types';
import { NotStoredError, storedEdits } from './HeldReport';
import { heldReport, versions, watchers } from './heldReports';

export type { Statement };
export { NotStoredError };

/** The newest version, or `undefined` when the device has none. Rejects when it can't be read. */
export function readDocument(guid: string): Promise<Report | undefined> {
  const held = heldReport(guid);
  return held.whenRead(() => held.report);
}

/** The newest version, if it is in memory. Once read, a report with a listener stays there. */
export const peekDocument = (guid: string): Report | undefined => heldReport(guid).report;

/**
 * Calls `listener` with every later version of a report, within the call that makes it; with `undefined` when the
 * device was cleared.
 */
export function onDocument(guid: string, listener: (report: Report | undefined) => void): Off {
  const count = (step: number) => watchers.set(guid, (watchers.get(guid) ?? 0) + step);
  count(1);
  const off = versions.add((changed, report) => changed === guid && listener(report));
  return () => {
    count(-1);
    off();
  };
}

/**
 * The one way to change a report. Resolves when the change is on disk, with `alongside` in the same transaction.
 * When the change throws, nothing happens. When the write fails it shows a toast and rejects with
 * a `NotStoredError`.
 */
export const editDocument = (guid: string, change: Change, alongside: readonly Statement[] = []) =>
  save(guid, change, alongside, stampNow());

/**
 * For changes that the app makes without the user, such as `takeFileAddresses`. Each changed node gets a stamp one
 * second after its old one, as when the service completes a photo, so that it does not override what a colleague has
 * entered meanwhile.
 */
export const completeDocument = (guid: string, change: Change) => save(guid, change, [], '');

function save(guid: string, change: Change, alongside: readonly Statement[], now: string): Promise<void> {
  const held = heldReport(guid);
  return held.whenRead(() => {
    const before = held.report;
    if (!before) throw new Error('Report not found.');
    const { report, pieces } = stampEdit(before, change(before), now);
    held.change(report, pieces, alongside);
    // The screens first: turning a large report into text takes a while.
    if (report !== before) versions.tell(guid, report);
    return Promise.resolve()
      .then(() => held.save())
      .catch((error) => {
        if (error instanceof NotStoredError) notices.toast(error.message, 'long');
        throw error;
      });
  });
}

/** Stores a report that was made on the device. Rejects when there is one already, or the write fails. */
export function createDocument(report: Report, alongside: readonly Statement[] = []): Promise<void> {
  const held = heldReport(report.guid);
  return held.alone(async () => {
    if (held.report) throw new Error('This inspection has a report already.');
    await held.create(report, true, alongside);
    versions.tell(report.guid, report);
    storedEdits.tell(report.guid);
  });
}
