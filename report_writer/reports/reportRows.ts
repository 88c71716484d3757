import { readRows } from '../database/db';
import { type Statement, updateStatement, upsertStatement } from '../database/statements';
import { listOf } from '../document/find';
import type { InspectionTemplate, Report } from '../document/types';
import { rowStamp } from '../foundation/timeStamps';
import { reportText } from './reportText';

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

export function storeReport(guid: string, report: Report, isEdited: boolean): Statement {
  const templates = listOf<InspectionTemplate>(report.inspectiontemplates);
  const now = rowStamp();
  return upsertStatement(
    TABLE,
    { guid },
    {
      isEdited: Number(isEdited),
      data: reportText(report),
      template_id: templates.map(({ template_id }) => template_id).join(','),
      syncDate: now,
      isSync: 1,
    },
    { company_id: report.company_id ?? '', inspection_id: guid, createdDate: now, syncDate: '', isSync: 0 },
  );
}

export const storeEditedFlag = (guid: string, isEdited: boolean): Statement =>
  updateStatement(TABLE, { guid }, { isEdited: Number(isEdited), unsyncedCategories: '[]' });
