import { readRows } from '../database/db';
import { type Statement, updateStatement } from '../database/statements';
import { findCategory, findLine, findTemplate, listOf, type Place } from '../document/find';
import { stampNow } from '../document/stamps';
import type { LineComment, MasterTemplate, Report, ReportCategory, ReportLine } from '../document/types';
import { logFailure } from '../foundation/errorLog';

/** Where a category or line of a report came from. */
export interface MasterLine {
  /** The column `uuid` of the master's row. */
  rowUuid: string;
  master: MasterTemplate;
  category?: ReportCategory;
  line?: ReportLine;
  /** "Save to template" is available. */
  takesComments: boolean;
}

const COLUMNS = ['uuid', 'deleted', 'data'] as const;

type Copied = { uuid: string; parent_uuid?: string | null };

const originOf = <Node extends Copied>(nodes: Node[] | undefined, copy: Copied | undefined) =>
  copy &&
  (listOf<Node>(nodes).find(({ uuid }) => uuid === copy.uuid) ??
    listOf<Node>(nodes).find(({ uuid }) => uuid === copy.parent_uuid));

/** Never rejects: a master that can't be read is logged and counts as missing. */
export async function findMasterLine(report: Report, at: Place): Promise<MasterLine | undefined> {
  const template = findTemplate(report, at);
  if (!template) return undefined;
  const guid = template.master_template_guid || template.template_guid;
  try {
    let [row] = await readRows('Templates', { uuid: guid }, COLUMNS);
    if (!row) [row] = await readRows('Templates', { master_uuid: template.template_uuid || guid }, COLUMNS);
    if (!row?.uuid) return undefined;
    const master: MasterTemplate = JSON.parse(row.data ?? '');
    const category = originOf(master.categories, findCategory(report, at));
    const line = originOf(category?.lines, findLine(report, at));
    const takesComments = row.deleted !== 1 && Array.isArray(line?.comments);
    return { rowUuid: row.uuid, master, category, line, takesComments };
  } catch (error) {
    logFailure(error, '(RW) findMasterLine', 'findMasterLine()');
    return undefined;
  }
}

/**
 * "Save to template": the `alongside` that puts `comment`, as given, first in the master's line. Empty when the
 * master takes none, so that the report's comment is saved alone.
 */
export async function addToLocalTemplate(
  report: Report,
  at: Place,
  comment: LineComment,
): Promise<Statement[]> {
  const found = await findMasterLine(report, at);
  if (!found?.line || !found.takesComments) return [];
  // The master was parsed for this call alone, so it is changed in place.
  const { master, line, rowUuid } = found;
  line.comments = [
    comment,
    ...listOf<LineComment>(line.comments).filter(({ uuid }) => uuid !== comment.uuid),
  ];
  line.updated_at = stampNow();
  return [updateStatement('Templates', { uuid: rowUuid }, { data: JSON.stringify(master) })];
}
