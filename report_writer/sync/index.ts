import { setParams } from '@/foundation/actions';
import { notedCompany } from '../api/notedCompany';
import type { InspectionCheck } from './bulkSync';
import { endSession } from './session';

export type { InspectionCheck };

type Dispatch = (action: ReturnType<typeof setParams>) => unknown;

let loading: Promise<typeof import('./bulkSync')> | undefined;

/** The scheduling side imports this file at the app's start; the sync itself is loaded at its first use. */
export function loadReportSync(): Promise<typeof import('./bulkSync')> {
  loading ??= import('./bulkSync').catch((error) => {
    loading = undefined;
    throw error;
  });
  return loading;
}

/**
 * Sends what waits and downloads templates, comments and the reports of `recentOrders`. Rejects when something
 * stayed unsent or a download failed.
 */
export async function BulkSync(
  dispatch: Dispatch,
  companyName: string,
  recentOrders: readonly string[],
  signal?: AbortSignal,
): Promise<true> {
  const onProgress = (value: number) =>
    dispatch(setParams({ label: 'isSyncingCompletedUrlPercentage', value }));
  await (await loadReportSync()).runBulkSync(companyName, recentOrders, onProgress, signal);
  return true;
}

/**
 * For which of the orders the service holds a report: a list, true when its answer has no data, false when it
 * refuses, a text when there was no answer.
 */
export const CheckInspectionRWData = async (
  guids: readonly string[],
  signal?: AbortSignal,
): Promise<InspectionCheck[] | boolean | string> => (await loadReportSync()).checkInspections(guids, signal);

/** Drops the waiting completions that were answered with a 404 and whose order `isGone`. */
export const dropCompletionsWithoutOrder = async (
  isGone: (guid: string) => Promise<boolean>,
): Promise<void> => (await loadReportSync()).dropCompletionsWithoutOrder(isGone);

/**
 * Takes reports off the device whose order is not among `orders`, as far as the service has all of them. Call it only
 * when these are all orders that the device should have.
 */
export const dropReportsWithoutOrder = async (
  orders: readonly string[],
  signal: AbortSignal,
): Promise<void> => void (await (await loadReportSync()).dropReportsWithoutOrder(orders, signal));

/**
 * Those of these orders whose report has a file that was refused so often that it won't arrive by itself. The client
 * reads that it has not arrived yet. The files of deleted photos don't count. `orders` are those of the device: the
 * inspector can't open another one to delete the photo.
 */
export const ordersWithRefusedFiles = async (orders: readonly string[]): Promise<string[]> =>
  (await loadReportSync()).ordersWithRefusedFiles(orders);

/** For a log-out: ends all senders, pulls and uploads, and waits for them. What is unsent stays on the device. */
export const stopReportSync = (): Promise<void> => endSession();

/** Ends the sync, then removes what the report writer keeps on the device and in memory. */
export async function ClearAllLocalDb(): Promise<true> {
  await (await loadReportSync()).clearAll();
  return true;
}

/** How many reports, outbox rows, files and library comments the service has not got yet. */
export const countUnsentReports = async (): Promise<number> => (await loadReportSync()).countUnsent();

/** The key of the company whose reports the device holds; undefined when there are none. */
export const companyOfReports = async (): Promise<string | undefined> => (await notedCompany())?.company_key;
