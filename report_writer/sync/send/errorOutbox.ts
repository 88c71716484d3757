import { device } from '@/platform/device';
import { reportRecord } from '../../api/errorReports';
import { readRows, runStatements } from '../../database/db';
import type { RowOf } from '../../database/schema';
import { deleteStatement } from '../../database/statements';
import { logFailure } from '../../foundation/errorLog';

/** Pairs, because the crash reports have two of the names twice. */
function recordOf(row: RowOf<'tblError'>): [name: string, value: unknown][] {
  const error = JSON.parse(row.error_code ?? 'null');
  return [
    ['user_id', row.user_id],
    ['user_id', row.user_id],
    ['user_company_id', row.company_id],
    ['member_id', row.user_id],
    ['module_name', row.api_endpoint],
    ['api_payload', row.input_param],
    ['error_platform', `${row.server}, android-${device.version}`],
    ['server', row.server],
    ['role_id', row.role_id],
    ['member_id', row.member_id],
    ['message', error?.message ?? ''],
    ['trace', error?.stack ?? ''],
  ];
}

/** Hands the failed calls that an earlier release has stored to the crash reporter. Never rejects. */
export async function ErrorLog(signal?: AbortSignal): Promise<void> {
  try {
    for (const row of await readRows('tblError')) {
      if (signal?.aborted) return;
      await reportRecord(recordOf(row), row.input_param, signal);
      await runStatements([deleteStatement('tblError', { Id: row.Id })]);
    }
  } catch (error) {
    logFailure(error, 'ErrorLogHandler', 'SyncError');
  }
}
