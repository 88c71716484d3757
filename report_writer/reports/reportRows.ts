import { readRows } from '../database/db';
import { type Statement, updateStatement, upsertStatement } from '../database/statements';
import { listOf } from '../document/find';
import type { InspectionTemplate, Report } from '../document/types';
import { rowStamp } from '../foundation/timeStamps';
import { differences } from './differences';

const TABLE = 'InspectionReportWriter';

/** Rejects when the row can't be read or holds no report: that must never look like "there is none". */
export async function readReportRow(
  guid: string,
): Promise<{ report: Report; isEdited: boolean } | undefined> {
  const [row] = await readRows(TABLE, { guid }, ['data', 'isEdited']);
  if (!row) return undefined;
  const report = JSON.parse(row.data ?? '');
  if (typeof report !== 'object' || !report) throw new Error(`The stored report ${guid} is damaged`);
  return { report, isEdited: Number(row.isEdited) === 1 };
}

export const editedGuids = async (): Promise<string[]> =>
  (await readRows(TABLE, { isEdited: 1 }, ['guid'])).map(({ guid }) => String(guid));

const templateIds = (report: Report): string =>
  listOf<InspectionTemplate>(report.inspectiontemplates)
    .map(({ template_id }) => template_id)
    .join(',');

export function storeReport(guid: string, report: Report, isEdited: boolean): Statement {
  const now = rowStamp();
  return upsertStatement(
    TABLE,
    { guid },
    {
      isEdited: Number(isEdited),
      data: JSON.stringify(report),
      template_id: templateIds(report),
      syncDate: now,
      isSync: 1,
    },
    { company_id: report.company_id ?? '', inspection_id: guid, createdDate: now, syncDate: '', isSync: 0 },
  );
}

/**
 * Like `storeReport`, for a row that holds `stored`: SQLite sets what differs. Turning a large report into text and
 * handing it over would hold up the screen's thread at every tick.
 */
export function storeChanges(guid: string, stored: Report, report: Report, isEdited: boolean): Statement {
  const changes = differences(stored, report);
  if (changes[0]?.path === '$') return storeReport(guid, report, isEdited);
  return {
    sql: `UPDATE ${TABLE} SET data = json_set(data${', ?, json(?)'.repeat(changes.length)}),
            isEdited = ?, template_id = ?, syncDate = ?, isSync = 1 WHERE guid = ?`,
    args: [
      ...changes.flatMap(({ path, value }) => [path, JSON.stringify(value) ?? 'null']),
      Number(isEdited),
      templateIds(report),
      rowStamp(),
      guid,
    ],
    // A getter, so that the whole text is made only when the row is gone.
    get orElse() {
      return storeReport(guid, report, isEdited);
    },
  };
}

export const storeEditedFlag = (guid: string, isEdited: boolean): Statement =>
  updateStatement(TABLE, { guid }, { isEdited: Number(isEdited), unsyncedCategories: '[]' });
