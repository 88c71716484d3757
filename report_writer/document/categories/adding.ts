import { newUuid } from '@/platform/uuid';
import { type Change, changeTemplate } from '../change';
import { listOf } from '../find';
import { stampNow } from '../stamps';
import type { InspectionTemplate, ReportCategory, ReportLine } from '../types';
import { nextOrder } from './nextOrder';

const MADE_HERE = { category_id: null, is_inspection_details: 0, is_deleted: 0 };

export function newCategory(uuid: string, prompt: string): ReportCategory {
  const now = stampNow();
  return { ...MADE_HERE, uuid, prompt, introductory_text: null, lines: [], updated_at: now, created_at: now };
}

/** Its lines keep the master's uuids. */
export const categoryFromMaster = (master: ReportCategory): ReportCategory => ({
  ...master,
  ...MADE_HERE,
  uuid: newUuid(),
  parent_uuid: master.uuid,
  introductory_text: master.introductory_text || null,
  optional: 0,
  lines: listOf<ReportLine>(master.lines).filter((line) => line.optional !== 1),
  updated_at: stampNow(),
});

/** A category that exists already only gets the new name, so SAVE after a failed write adds no duplicate. */
export const appendCategories = (template: string, added: readonly ReportCategory[]): Change =>
  changeTemplate({ template }, (owner) => {
    const categories = [...listOf<ReportCategory>(owner.categories)];
    for (const category of added) {
      const old = categories.find(({ uuid }) => uuid === category.uuid);
      if (old) categories[categories.indexOf(old)] = { ...old, prompt: category.prompt };
      else categories.push({ ...category, template_id: owner.template_id, order: nextOrder(categories) });
    }
    return { ...owner, categories };
  });

/** The two tabs of the add sheet. */
export const offeredCategories = (categories: readonly ReportCategory[]) => ({
  Optional: categories.filter(({ optional }) => optional === 1),
  Standard: categories.filter(
    ({ optional, is_inspection_details: kind }) => optional !== 1 && kind !== 1 && kind !== 2,
  ),
});

interface LibraryRow {
  master_uuid: string;
  name: string;
  is_texas: number | null;
  is_pdf_template: number;
  is_narrative_template: number;
}

/** The master templates that can give categories to `template`: those of its kind. */
export function pickerEntries(template: InspectionTemplate, rows: readonly LibraryRow[]) {
  const { is_narrative_template: kind = 0, template_uuid, template_guid } = template;
  const fitting = rows
    .filter((row) => row.is_pdf_template !== 1 && row.is_texas !== 1)
    .filter(
      (row) => (kind !== 0 && kind !== 1) || (row.is_narrative_template === kind && row.is_texas === 0),
    );
  const own = fitting.find(
    ({ master_uuid }) => master_uuid === template_uuid || master_uuid === template_guid,
  );
  return fitting.map((row) => ({
    master_uuid: row.master_uuid,
    name: row === own ? `Current Template (${row.name ?? ''})` : row.name,
  }));
}
