/*
 * Builds the starting state of a report from master templates. Each master is reduced to its
 * standard parts and tied to the report, whose guid becomes the template's `inspection_id`. A
 * master with `categories` gives a line-based template and one with only `pdf_categories` gives a
 * form. The flags of all masters end up in one list without repeats.
 */
import type { InspectionTemplate, InspectorFlag, MasterTemplate, Report, ReportCategory } from './types';

const isOptional = (node: { optional?: unknown }) => Number(node.optional) === 1;
/** A category without `optional` is left out. */
const isStandard = ({ optional }: { optional?: unknown }) =>
  optional === 0 || optional === '0' || optional === false;

/**
 * Lines are judged more loosely than categories: one without `optional` stays. A category without
 * `lines` gets an empty list.
 */
const withStandardLines = <Category extends ReportCategory>(category: Category): Category => ({
  ...category,
  lines: (category.lines ?? []).filter((line) => !isOptional(line)),
});

/** Keeps the master's uuids and stamps, as the service's copy does, so that the two merge. */
export function templateFromMaster(
  master: MasterTemplate,
  inspectionId: number | string,
): InspectionTemplate {
  const head = {
    template_guid: master.guid,
    template_uuid: master.uuid,
    inspection_id: inspectionId,
    name: master.name,
  };
  // An empty list also counts here, so a master with `categories: []` becomes a template without
  // categories and doesn't reach the error below.
  if (master.categories)
    return {
      ...head,
      template_id: master.template_id,
      categories: master.categories.filter(isStandard).map(withStandardLines),
      location_data: master.location_data,
      rating_data: master.rating_data,
      is_narrative_template: master.is_narrative_template ?? 0,
      is_texas: master.is_texas ?? 0,
      is_pdf_template: master.is_pdf_template ?? 0,
    };
  if (!master.pdf_categories) throw new Error(`The template "${master.name}" has no categories.`);
  // Unlike above, a form category without `optional` is kept; only 1 or "1" removes it.
  return {
    ...head,
    template_id: master.template_id || master.guid,
    pdf_categories: master.pdf_categories.filter((category) => !isOptional(category)).map(withStandardLines),
    is_pdf_template: 1,
  };
}

/** Of two flags with one guid the first stays. */
export const unitedFlags = (flags: readonly InspectorFlag[]): InspectorFlag[] =>
  flags.filter((flag, index) => flags.findIndex(({ guid }) => guid === flag.guid) === index);

export const newReport = (guid: string, masters: readonly MasterTemplate[]): Report => ({
  guid,
  completed_line_input_controls: 0,
  incomplete_line_input_controls: 0,
  cover_photo: null,
  attachments: [],
  inspectiontemplates: masters.map((master) => templateFromMaster(master, guid)),
  inspectorFlagList: unitedFlags(masters.flatMap((master) => master.inspector_flag_list ?? [])),
});
