import { holdsAnswers } from '../categories/listing';
import type { Change } from '../change';
import { isDeleted, isForm, listOf, live, templateKey } from '../find';
import { inOrder } from '../inOrder';
import { answerControl, typedAnswer } from '../lines/detailAnswers';
import { mapCategory, type Visit } from '../media/mapUses';
import type { InputControl, InspectionTemplate, ReportCategory, ReportLine } from '../types';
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

/** When a line was answered. A blank one counts as never answered, since an import stamps those too. */
const answeredAt = (line: ReportLine | undefined) =>
  (line && typedAnswer(line).text && answerControl(line)?.updated_at) || '';

const sameLine = (lines: ReportLine[] | undefined, { uuid }: ReportLine) =>
  lines?.find((line) => line.uuid === uuid);

/** Both copies show while they hold answers, so the newer answer of a line can be in either. */
function replacing(overwritten: ReportCategory, copy: ReportCategory): ReportCategory {
  const moved = listOf<ReportLine>(copy.lines);
  const newer = live(isDeleted(overwritten) ? [] : overwritten.lines).filter(
    (own) => answeredAt(own) > answeredAt(sameLine(moved, own)),
  );
  const lines = moved.map((line) => {
    const cleared = clearing(line, sameLine(overwritten.lines, line));
    const own = sameLine(newer, line);
    const answer = own && answerControl(own);
    if (!answer) return cleared;
    const others = listOf<InputControl>(line.line_input_controls).filter(({ uuid }) => uuid !== answer.uuid);
    return { ...cleared, is_deleted: 0, line_input_controls: [answer, ...others] };
  });
  const added = newer.filter((own) => !sameLine(moved, own));
  return { ...clearing(copy, overwritten), lines: [...lines, ...added] };
}

/** Blank lines that only the overwritten copy holds are marked deleted when the edit is stamped. */
function receiving(template: InspectionTemplate, details: ReportCategory, visit: Visit): InspectionTemplate {
  const at = { template: templateKey(template), category: details.uuid };
  const moved = { ...details, template_id: template.template_id, is_deleted: 0 };
  const copy = mapCategory(moved, at, true, visit);
  const own = listOf<ReportCategory>(template.categories);
  const overwritten = own.find(({ uuid }) => uuid === details.uuid);
  const categories = own.map((category) => {
    if (category === overwritten) return replacing(category, copy);
    const isBlank = isDetails(category) && !isDeleted(category) && !holdsAnswers(category);
    return isBlank ? { ...category, is_deleted: 1 } : category;
  });
  if (!overwritten) categories.splice(Math.max(0, own.findIndex(isDetails)), 0, copy);
  return { ...template, categories: numbered(categories, 0) };
}

/**
 * Whether the template that becomes the first gets these "Inspection Details". Blank ones never replace its own answers.
 * It may have others, which a colleague has answered: then both show where they are, unless the giver is removed.
 */
function isNeeded(details: ReportCategory, receiver: InspectionTemplate, isGiverRemoved: boolean): boolean {
  const answered = live(receiver.categories).filter((own) => isDetails(own) && holdsAnswers(own));
  if (answered.length === 0) return true;
  return holdsAnswers(details) && (isGiverRemoved || answered.every(({ uuid }) => uuid === details.uuid));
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
    const [receiver] = withCategories(templates);
    if (!giver || !receiver || templateKey(receiver) === templateKey(giver))
      return { ...report, inspectiontemplates: templates };
    const isGiverRemoved = arrangement.removed.includes(templateKey(giver));
    const received = live(giver.categories)
      .filter((category) => isDetails(category) && isNeeded(category, receiver, isGiverRemoved))
      .reduceRight((template, details) => receiving(template, details, visit), receiver);
    return {
      ...report,
      inspectiontemplates: templates.map((template) => (template === receiver ? received : template)),
    };
  };
