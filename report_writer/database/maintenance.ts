import { query, runStatements } from './db';
import { TableNames } from './schema';
import { deleteStatement } from './statements';

/** Empties all tables but the schema version and the users, in one transaction. */
export async function emptyTables(): Promise<void> {
  const tables = TableNames.filter((table) => table !== 'OtherDetails' && table !== 'Users');
  await runStatements(tables.map((table) => deleteStatement(table, {})));
}

const UNSENT = [
  'InspectionReportWriter WHERE isEdited = 1',
  'TemplateSync',
  'InspectionStatus',
  'InspectionReport',
  'uploadMedia',
  'pendingCaptures',
  'Comments WHERE isSync = 1',
];

/** Edited reports, rows of the three outboxes, queued files, captures and library comments that wait. */
export async function countUnsentRows(): Promise<number> {
  const counts = UNSENT.map((rows) => `(SELECT COUNT(*) FROM ${rows})`);
  const [row] = await query<{ count: number }>({ sql: `SELECT ${counts.join(' + ')} AS count` });
  return row?.count ?? 0;
}

/**
 * The first step of a bulk sync; the schema itself is completed when the file is opened. Without its step
 * time the template download fetches every template.
 */
export async function AlterTable(): Promise<void> {
  await runStatements([
    deleteStatement('SyncLog', { apis_last_sync: 'getTemplateListForOffline' }),
    {
      // Only where the flag is missing: the download sets it, and a template's JSON may have megabytes.
      sql: `UPDATE Templates SET is_narrative_template = CASE WHEN json_valid(data)
              THEN COALESCE(NULLIF(json_extract(data, '$.is_narrative_template'), ''), 0) ELSE 0 END
            WHERE is_narrative_template IS NULL`,
    },
  ]);
}
