import { newUuid } from '@/platform/uuid';
import { holdsDetails } from '../categories/listing';
import type { Change } from '../change';
import { isForm, listOf, live } from '../find';
import { templateFromMaster, unitedFlags } from '../newReport';
import type { InspectionTemplate, InspectorFlag, MasterTemplate, Report, ReportCategory } from '../types';

export const masterGuidOf = (template: Pick<InspectionTemplate, 'template_guid' | 'master_template_guid'>) =>
  template.master_template_guid || template.template_guid;

export const isDetails = ({ is_inspection_details }: ReportCategory) => is_inspection_details === 1;

export const numbered = <Node extends { order?: number }>(nodes: Node[], base: number): Node[] =>
  nodes.map((node, index) => (node.order === base + index ? node : { ...node, order: base + index }));

/**
 * The guid under which a master's copy enters the report: the master's, unless the report has a copy already.
 * Removed templates count too, since the service skips a guid that it knows.
 */
function freeGuid(report: Report, masterGuid: string): string {
  const taken = [
    ...report.inspectiontemplates.flatMap((template) => [template.template_guid, masterGuidOf(template)]),
    ...(report.deletedInspectionTemplates ?? []).map(({ template_guid }) => template_guid),
  ];
  return taken.includes(masterGuid) ? newUuid() : masterGuid;
}

/** A master's copy for this report. Its `template_id` is its guid until the service gives it one. */
export function newTemplate(report: Report, master: MasterTemplate, now: string): InspectionTemplate {
  const guid = freeGuid(report, master.guid);
  return {
    ...templateFromMaster(master, report.inspection_id ?? report.guid),
    template_guid: guid,
    template_id: guid,
    master_template_guid: master.guid,
    is_hip_template: master.is_hip_template ?? 0,
    is_deleted: 0,
    created_at: now,
    updated_at: now,
  };
}

/**
 * Appends templates and renumbers all. A new template loses its "Inspection Details" when another one has or had them.
 * The others keep theirs, since the merge would bring them back.
 */
export const AddTemplateInspection =
  (added: InspectionTemplate[]): Change =>
  (report) => {
    const all = [...report.inspectiontemplates];
    const hadDetails = live(all).some(holdsDetails);
    for (const template of added)
      all.push(
        template.categories && live(all).some(holdsDetails)
          ? { ...template, categories: template.categories.filter((category) => !isDetails(category)) }
          : template,
      );
    const sorted = hadDetails ? [...all.filter((it) => !isForm(it)), ...all.filter(isForm)] : all;
    return { ...report, inspectiontemplates: numbered(sorted, 1) };
  };

/**
 * Appends the copies of another report's templates, and joins its indicators. A copy replaces the blank template that
 * the set-up has made under its guid.
 */
export const importTemplates =
  (copies: InspectionTemplate[], flags: InspectorFlag[]): Change =>
  (report) => {
    const inspection_id = report.inspection_id ?? report.guid;
    const all = [...report.inspectiontemplates];
    for (const copy of copies) {
      const index = all.findIndex(({ template_guid }) => template_guid === copy.template_guid);
      all[index < 0 ? all.length : index] = { ...copy, inspection_id };
    }
    const theirs = flags.map((flag) => ({ ...flag, inspection_id }));
    return {
      ...report,
      inspectiontemplates: numbered(all, 1),
      inspectorFlagList: unitedFlags([...listOf<InspectorFlag>(report.inspectorFlagList), ...theirs]),
    };
  };
