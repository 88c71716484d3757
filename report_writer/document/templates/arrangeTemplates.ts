import type { Change } from '../change';
import { isDeleted, isForm, listOf, live, templateKey } from '../find';
import { inOrder } from '../inOrder';
import { mapCategory, type Visit } from '../media/mapUses';
import type { InspectionTemplate, ReportCategory } from '../types';
import { isDetails, numbered } from './addTemplates';

/** What the inspector has done on Manage Templates, by `templateKey`. */
export interface Arrangement {
  order: string[];
  names: Record<string, string>;
  removed: string[];
}

/** The templates as arranged; the removed ones stand last. */
export const arranged = (templates: InspectionTemplate[], { order, names, removed }: Arrangement) =>
  inOrder(
    templates.map((template) => {
      const key = templateKey(template);
      const name = names[key] ?? template.name;
      const named = name === template.name ? template : { ...template, name, isTemplateNameChanged: true };
      return removed.includes(key) ? { ...named, is_deleted: 1 } : named;
    }),
    order,
    1,
    templateKey,
  );

const withCategories = (templates: InspectionTemplate[]) => live(templates).filter((it) => !isForm(it));

const CLEARED = {
  is_completed: false,
  is_printable: true,
  inspector_flagging_guids: [],
  introductory_text: null,
  introductory_text_dropdowns: [],
};

/**
 * The service keeps a field that an upload lacks, so the overwritten node's marks and introduction would come back. A node
 * that had none must not change: that would beat a colleague who has just deleted it.
 */
const clearing = <Node extends object>(node: Node, overwritten: Node | undefined): Node => ({
  ...Object.fromEntries(Object.entries(CLEARED).filter(([field]) => overwritten && field in overwritten)),
  ...node,
});

const replacing = (overwritten: ReportCategory, copy: ReportCategory): ReportCategory => ({
  ...clearing(copy, overwritten),
  lines: copy.lines?.map((line) =>
    clearing(
      line,
      overwritten.lines?.find(({ uuid }) => uuid === line.uuid),
    ),
  ),
});

/** What only the overwritten copy holds is marked deleted when the edit is stamped. */
function receiving(template: InspectionTemplate, details: ReportCategory, visit: Visit): InspectionTemplate {
  const at = { template: templateKey(template), category: details.uuid };
  const moved = { ...details, template_id: template.template_id, is_deleted: 0 };
  const copy = mapCategory(moved, at, true, visit);
  const own = listOf<ReportCategory>(template.categories);
  const overwritten = own.find(({ uuid }) => uuid === details.uuid);
  const categories = own.map((category) => {
    if (category === overwritten) return replacing(category, copy);
    return isDetails(category) && !isDeleted(category) ? { ...category, is_deleted: 1 } : category;
  });
  if (!overwritten) categories.splice(Math.max(0, own.findIndex(isDetails)), 0, copy);
  return { ...template, categories: numbered(categories, 0) };
}

/**
 * Saves an arrangement. The category list shows the "Inspection Details" of the first template only, so the one
 * that becomes the first gets a copy of what was shown until now, with the items that `visit` gives.
 */
export const arrangeTemplates =
  (arrangement: Arrangement, visit: Visit = ({ item }) => item): Change =>
  (report) => {
    const templates = arranged(report.inspectiontemplates, arrangement);
    const giver = withCategories(report.inspectiontemplates).find((it) => it.categories?.some(isDetails));
    const details = live(giver?.categories).find(isDetails);
    const [receiver] = withCategories(templates);
    const moves = giver && details && receiver && templateKey(receiver) !== templateKey(giver);
    return {
      ...report,
      inspectiontemplates: moves
        ? templates.map((template) =>
            template === receiver ? receiving(template, details, visit) : template,
          )
        : templates,
    };
  };
