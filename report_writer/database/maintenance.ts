import { query, runStatements } from './db';
import { TableNames } from './schema';
import { deleteStatement } from './statements';

/** Empties all tables but the schema version and the users, in one transaction. */
export async function emptyTables(): Promise<void> {
  const tables = TableNames.filter((table) => table !== 'OtherDetails' && table !== 'Users');
  await runStatements(tables.map((table) => deleteStatement(table, {})));
}

/** `guid` is the column that names the report; library comments belong to none. */
const UNSENT: { rows: string; guid?: string }[] = [
  { rows: 'InspectionReportWriter WHERE isEdited = 1', guid: 'guid' },
  { rows: 'TemplateSync', guid: 'inspection_id' },
  { rows: 'InspectionStatus', guid: 'inspection_guid' },
  { rows: 'InspectionReport', guid: 'inspection_guid' },
  { rows: 'uploadMedia', guid: 'inspection_id' },
  { rows: 'pendingCaptures', guid: 'guid' },
  { rows: 'Comments WHERE isSync = 1' },
];

/** Edited reports, rows of the three outboxes, queued files, captures and library comments that wait. */
export async function countUnsentRows(): Promise<number> {
  const counts = UNSENT.map(({ rows }) => `(SELECT COUNT(*) FROM ${rows})`);
  const [row] = await query<{ count: number }>({ sql: `SELECT ${counts.join(' + ')} AS count` });
  return row?.count ?? 0;
}

async function guidsIn(tables: { rows: string; guid?: string }[]): Promise<string[]> {
  const parts = tables.flatMap(({ rows, guid }) => (guid ? [`SELECT ${guid} AS guid FROM ${rows}`] : []));
  const found = await query<{ guid: string | null }>({ sql: parts.join(' UNION ') });
  return found.map(({ guid }) => String(guid));
}

/** The reports of which something waits in a table. */
export const unsentGuids = (): Promise<string[]> => guidsIn(UNSENT);

/** The reports that the device has, and those of which something waits. */
export const knownGuids = (): Promise<string[]> =>
  guidsIn([{ rows: 'InspectionReportWriter', guid: 'guid' }, ...UNSENT]);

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
