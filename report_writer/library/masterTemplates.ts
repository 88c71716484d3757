import { readRows } from '../database/db';
import type { Values } from '../database/statements';
import type { MasterTemplate } from '../document/types';

/* All readers reject when the database or a template's JSON can't be read. */

/** A master template without its content. */
export interface TemplateRow {
  /** The master's `guid`: a report's template names it as `master_template_guid`. */
  uuid: string;
  /** The master's `uuid`: a report's template names it as `template_uuid`. */
  master_uuid: string;
  template_id: number;
  name: string;
  updatedDate: string | null;
  is_texas: number | null;
  is_pdf_template: number;
  is_narrative_template: number;
}

const LISTED = [
  'uuid',
  'master_uuid',
  'template_id',
  'name',
  'updatedDate',
  'is_texas',
  'is_pdf_template',
  'is_narrative_template',
] as const;

/** What a new report, category or line may be made from. */
const OFFERED = { deleted: 0, is_active: 1 };

export const GetAllTemplates = async (): Promise<TemplateRow[]> =>
  (await readRows('Templates', OFFERED, LISTED)) as TemplateRow[];

/** The first master template that meets the condition, such as `{ uuid: guid, is_active: 1 }`. */
export async function readMasterTemplate(
  where: Pick<Values<'Templates'>, 'uuid' | 'master_uuid' | 'deleted' | 'is_active'>,
): Promise<MasterTemplate | undefined> {
  const [row] = await readRows('Templates', where, ['data']);
  return row && JSON.parse(row.data ?? '');
}

/** By the master's `guid`, also when it is deleted or not active. */
export const GetTemplateData = (guid: string) => readMasterTemplate({ uuid: guid });

/** By the master's `uuid`, also when it is deleted or not active. */
export const GetTemplateForCategory = (uuid: string) => readMasterTemplate({ master_uuid: uuid });

/** By the master's `uuid`, only while it is offered. */
export const GetTemplateDataByMasterUUId = (uuid: string) =>
  readMasterTemplate({ master_uuid: uuid, ...OFFERED });
