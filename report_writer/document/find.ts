import type {
  InputControl,
  InspectionTemplate,
  LineComment,
  PDFCategory,
  PDFDataEntry,
  Report,
  ReportCategory,
  ReportLine,
  ReportNode,
} from './types';

/** Where a node is. `template` is a `templateKey`, the others are uuids. */
export interface Place {
  template: string;
  category?: string;
  line?: string;
  comment?: string;
}

/** A control by its uuid, or the first of its type. */
export interface WhichControl {
  type: string;
  uuid?: string;
}

/** The `template_guid`: a `template_id` changes during a sync, and serves only where there is no guid. */
export const templateKey = (template: Pick<InspectionTemplate, 'template_guid' | 'template_id'>): string =>
  template.template_guid || String(template.template_id ?? '');

export const isDeleted = (node: Pick<ReportNode, 'is_deleted'>): boolean => Number(node.is_deleted) === 1;

export const live = <Node extends Pick<ReportNode, 'is_deleted'>>(
  nodes: readonly Node[] | null | undefined,
): Node[] => listOf<Node>(nodes).filter((node) => !isDeleted(node));

/** A control's `data` or a form's `value` as a list; empty when it is none. */
export const listOf = <Item>(value: unknown): Item[] => (Array.isArray(value) ? value : []);

/** A deleted node and a new one can have the same identity: the live one is preferred. */
function preferLive<Node extends ReportNode>(nodes: Node[] | undefined, is: (node: Node) => boolean) {
  const list = listOf<Node>(nodes);
  return list.find((node) => is(node) && !isDeleted(node)) ?? list.find(is);
}

const byUuid = <Node extends ReportNode & { uuid: string }>(nodes: Node[] | undefined, uuid?: string) =>
  uuid === undefined ? undefined : preferLive(nodes, (node) => node.uuid === uuid);

// These also find a node with `is_deleted` 1.

export const findTemplate = (report: Report, at: Place): InspectionTemplate | undefined =>
  preferLive(report.inspectiontemplates, (template) => templateKey(template) === at.template);

export const findCategory = (report: Report, at: Place): ReportCategory | undefined =>
  byUuid(findTemplate(report, at)?.categories, at.category);

export const findPdfCategory = (report: Report, at: Place): PDFCategory | undefined =>
  byUuid(findTemplate(report, at)?.pdf_categories, at.category);

export const findLine = (report: Report, at: Place): ReportLine | undefined =>
  byUuid(findCategory(report, at)?.lines, at.line);

export const findComment = (report: Report, at: Place): LineComment | undefined =>
  byUuid(findLine(report, at)?.comments, at.comment);

export const findPdfValue = (report: Report, template: string, mergeId: string): PDFDataEntry | undefined =>
  findTemplate(report, { template })?.pdf_data?.find((entry) => entry.merge_id === mergeId);

/** Among the controls that are not deleted. */
export const controlIn = (controls: InputControl[] | undefined, { type, uuid }: WhichControl) =>
  live(controls).find((control) => control.type === type && (uuid === undefined || control.uuid === uuid));

/** Of the line, or of the comment that `at` names. */
export const findControl = (report: Report, at: Place, which: WhichControl): InputControl | undefined =>
  controlIn(
    at.comment ? findComment(report, at)?.comment_input_controls : findLine(report, at)?.line_input_controls,
    which,
  );

export const isForm = (template: { is_pdf_template?: unknown; updated_at?: string }): boolean =>
  template.is_pdf_template === 1;
