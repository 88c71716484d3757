import {
  BulkSync,
  CheckInspectionRWData,
  dropCompletionsWithoutOrder,
  dropReportsWithoutOrder,
  type InspectionCheck,
  ordersWithRefusedFiles,
} from '@field-app/report-writer/sync';
import { db } from '@/database/db';
import { TABLE_ORDER } from '@/database/schema';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import { notices } from '@/platform/notices';
import { type Dispatch, show } from './syncFlag';

export { countUnsentReports, stopReportSync } from '@field-app/report-writer/sync';

/** The fields of the signed-in user that a sync needs. */
export interface SyncUser {
  id?: string;
  office?: { name?: string | null } | null;
}

/** Reports are synced for the orders of this many past days and of today. */
const DAYS_BACK = 5;

const orderUuids = async (condition = '', args: string[] = []) =>
  (await db.run(`SELECT id FROM ${TABLE_ORDER} ${condition}`, args)).rows.map(({ id }) => String(id));

async function markOrders(checks: readonly InspectionCheck[]): Promise<void> {
  const guids = (hasReport: boolean) =>
    JSON.stringify(checks.filter((check) => check.isRWDataPresent === hasReport).map(({ guid }) => guid));
  await db.writeTransaction(async (tx) => {
    for (const value of [1, 0])
      await tx.run(
        `UPDATE ${TABLE_ORDER} SET rwSync = ?1 WHERE rwSync IS NOT ?1 AND id IN (SELECT value FROM json_each(?2))`,
        [value, guids(value === 1)],
      );
  });
}

/** An order that was booked offline is unknown to the office until it is pushed. */
const isOrderGone = async (guid: string, signal: AbortSignal) =>
  (await orderUuids('WHERE id = ?', [guid])).length === 0 &&
  (await lookAtOffice('orders', guid, { signal })).is === 'gone';

async function failOnRefusedFiles(guids: readonly string[]): Promise<void> {
  if (guids.length === 0) return;
  const { rows } = await db.run(
    `SELECT orderId FROM ${TABLE_ORDER} WHERE id IN (SELECT value FROM json_each(?)) ORDER BY orderId`,
    [JSON.stringify(guids)],
  );
  const orders = rows.map(({ orderId }) => `Order ${orderId}`).join(', ');
  notices.toast(
    `${orders}: a file of the report can’t be sent. See its media library and attachments.`,
    'long',
  );
  throw new Error('The report writer’s service refuses a file');
}

/**
 * Syncs the report writer, then sets each order's `rwSync` to whether its service holds a report. With `hasAllOrders`,
 * once the office's lists have arrived whole, the reports of orders that have left the device go too.
 */
export async function runReportWriterStep(
  dispatch: Dispatch,
  user: SyncUser,
  signal: AbortSignal,
  hasAllOrders = false,
): Promise<void> {
  const progress = (percent: number) => show(dispatch, 'isSyncingCompletedUrlPercentage', percent);
  progress(0);
  const now = dayjs();
  const recent = await orderUuids('WHERE date BETWEEN ? AND ?', [
    now.subtract(DAYS_BACK, 'day').startOf('day').format(DATETIME_FORMAT),
    now.endOf('day').format(DATETIME_FORMAT),
  ]);
  progress(1);
  const all = await orderUuids();
  progress(5);
  // The orders are marked also after a failure: without the mark an inspector could start an empty report beside
  // a colleague's.
  const [bulk] = await Promise.allSettled([BulkSync(dispatch, user.office?.name ?? '', recent, signal)]);
  signal.throwIfAborted();
  // Also after a failure: on a full device the next sync then has room.
  if (hasAllOrders) await dropReportsWithoutOrder(await orderUuids(), signal);
  // As with a queued change of a deleted order, this cycle still fails and the next one does not.
  if (bulk.status === 'rejected') await dropCompletionsWithoutOrder((guid) => isOrderGone(guid, signal));
  const answer = await CheckInspectionRWData(all, signal);
  if (Array.isArray(answer)) await markOrders(answer);
  if (bulk.status === 'rejected') throw bulk.reason;
  // `true` is a success without a list.
  if (!Array.isArray(answer) && answer !== true)
    throw new Error('The report writer does not say which orders have a report');
  progress(95);
  await failOnRefusedFiles(await ordersWithRefusedFiles(all));
  progress(100);
}
