import { isForm, listOf, live } from '../find';
import { IS_COMPLETE } from '../lines/complete';
import type {
  InspectionTemplate,
  InspectorFlag,
  PDFCategory,
  Report,
  ReportCategory,
  ReportLine,
} from '../types';

/** The `type` of a form's category. */
export const CategoryTypes = { Unspecified: 0, Default: 1, Reduced: 2, Information: 3 } as const;

/** The templates whose categories can be added to, edited and reordered. */
export const editableTemplates = (report: Report): InspectionTemplate[] =>
  live(report.inspectiontemplates).filter((template) => !isForm(template));

/** Several templates can hold one; the lists show that of the first. */
export const isInspectionDetails = (category: ReportCategory): boolean =>
  category.is_inspection_details === 1 && category.prompt === 'Inspection Details';

/** Also deleted ones: a report whose "Inspection Details" were deleted gets no others. */
export const holdsDetails = (template: InspectionTemplate) =>
  listOf<ReportCategory>(template.categories ?? template.pdf_categories).some(
    (category) => category.is_inspection_details === 1,
  );

/** The client reads them, so somebody has to see them. */
export const holdsAnswers = (category: ReportCategory): boolean =>
  Boolean(category.introductory_text) || shownLines(category).some(IS_COMPLETE.categoryList);

/**
 * What the category list shows of a template or a form. "Inspection Details" only once, unless another template holds
 * answers there: those of a colleague, or from before the templates were reordered.
 */
export function shownCategories(report: Report, template: InspectionTemplate): PDFCategory[] {
  const showsDetails = live(report.inspectiontemplates).find(holdsDetails) === template;
  const categories = isForm(template)
    ? live(template.pdf_categories)
    : live(template.categories).filter((category) => category.optional !== 1);
  return categories.filter(
    (category) => showsDetails || !isInspectionDetails(category) || holdsAnswers(category),
  );
}

/** What the line list shows of a category. */
export const shownLines = (category: ReportCategory | undefined): ReportLine[] =>
  live(category?.lines).filter((line) => line.optional !== 1);

/** The screen that a category's card opens; each takes `{ at }`. */
export function routeOfCategory(template: InspectionTemplate, category: ReportCategory) {
  if (isForm(template)) return 'PDFLineItem';
  return category.is_inspection_details === 2 ? 'AdditionalInfo' : 'LineItem';
}

/** Of a category or a line. Only a missing value counts as printable; stored reports also hold 0 and null. */
export const isPrintable = ({ is_printable }: { is_printable?: boolean }): boolean =>
  is_printable === undefined || Boolean(is_printable);

/** The colour indicators of a line, or of a category and its lines, each once, in the order of the report's list. */
export function categoryColorCodes(node: ReportLine | ReportCategory, flags: InspectorFlag[] | undefined) {
  const lines = 'lines' in node && node.is_inspection_details !== 2 ? live(node.lines) : [];
  const used = new Set([node, ...lines].flatMap((each) => listOf<string>(each.inspector_flagging_guids)));
  return live(flags).filter(({ guid }) => used.has(guid));
}
