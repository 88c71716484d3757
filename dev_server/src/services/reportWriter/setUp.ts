import type { Record_, Value } from '../../contract.ts';
import { placeFor } from './merge.ts';
import { liveIn, nodesIn } from './nodes.ts';

export const emptyReport = (guid: string, inspection_id: number): Record_ => ({
  guid,
  inspection_id,
  status: 3,
  qav_report_published_on: null,
  publish_date: null,
  attachments: [],
  report_media_library_files: [],
  inspectorFlagList: [],
  inspectiontemplates: [],
  deletedInspectionTemplates: [],
  completed_line_input_controls: 0,
  incomplete_line_input_controls: 0,
});

export const hasTemplate = (report: Record_, guid: string): boolean =>
  [...nodesIn(report.inspectiontemplates), ...nodesIn(report.deletedInspectionTemplates)].some(
    ({ template_guid }) => template_guid === guid,
  );

const obligatory = (list: Value | undefined) => nodesIn(list).filter(({ optional }) => optional !== 1);

/**
 * The report with a copy of a master template. The copy keeps uuids and stamps: a device that built the same report
 * offline has the same nodes, and newer stamps would overwrite what was entered there.
 */
export function addTemplate(report: Record_, master: Record_, template_guid: string): Record_ {
  const templates = nodesIn(report.inspectiontemplates);
  const place = placeFor(report, templates);
  const isFirst = !liveIn(templates).length;
  const categories = obligatory(master.is_pdf_template ? master.pdf_categories : master.categories)
    .filter(({ is_inspection_details }) => isFirst || is_inspection_details !== 1)
    .map((category) => ({ ...category, template_id: place.template_id!, lines: obligatory(category.lines) }));
  const { guid, uuid, is_active, deleted_at, inspector_flag_list, ...copied } = master;
  const template: Record_ = {
    ...copied,
    ...place,
    template_guid,
    template_uuid: uuid ?? null,
    master_template_guid: guid ?? null,
    isTemplateNameChanged: false,
    is_deleted: 0,
    ...(master.is_pdf_template ? { pdf_categories: categories, pdf_data: [] } : { categories }),
  };
  const flags = nodesIn(report.inspectorFlagList);
  for (const flag of nodesIn(inspector_flag_list)) {
    if (!flags.some((known) => known.guid === flag.guid))
      flags.push({ ...flag, inspection_id: place.inspection_id! });
  }
  return { ...report, inspectiontemplates: [...templates, template], inspectorFlagList: flags };
}
