import { newUuid } from '@/platform/uuid';
import { derivedUuid } from './derivedUuid';
import {
  controlIn,
  findCategory,
  findComment,
  findLine,
  findPdfCategory,
  findTemplate,
  listOf,
  type Place,
  type WhichControl,
} from './find';
import { stampNow } from './stamps';
import type {
  InputControl,
  InspectionTemplate,
  LineComment,
  PDFCategory,
  PDFDataEntry,
  Report,
  ReportCategory,
  ReportLine,
} from './types';

/** Pure. It copies only the path to what it changes, and stamps nothing: `editDocument` does. */
export type Change = (report: Report) => Report;

export const inTurn =
  (...changes: Change[]): Change =>
  (report) =>
    changes.reduce((changed, change) => change(changed), report);

/** The list with `next` in the place of `old`, or at its end. */
const put = <Node>(nodes: Node[] | undefined, old: Node | undefined, next: Node): Node[] =>
  old ? listOf<Node>(nodes).map((node) => (node === old ? next : node)) : [...listOf<Node>(nodes), next];

/** Makes the `change…` function of one kind of node. `replace` puts the changed node back into its owner. */
const changer =
  <Node>(
    name: string,
    find: (report: Report, at: Place) => Node | undefined,
    replace: (at: Place, old: Node, next: Node) => Change,
  ) =>
  (at: Place, next: (node: Node) => Node): Change =>
  (report) => {
    const old = find(report, at);
    if (!old) throw new Error(`${name} not found.`);
    const changed = next(old);
    return changed === old ? report : replace(at, old, changed)(report);
  };

export const changeTemplate = changer<InspectionTemplate>(
  'Template',
  findTemplate,
  (_, old, next) => (report) => ({
    ...report,
    inspectiontemplates: put(report.inspectiontemplates, old, next),
  }),
);

export const changeCategory = changer<ReportCategory>('Category', findCategory, (at, old, next) =>
  changeTemplate(at, (template) => ({ ...template, categories: put(template.categories, old, next) })),
);

export const changePdfCategory = changer<PDFCategory>('Category', findPdfCategory, (at, old, next) =>
  changeTemplate(at, (template) => ({
    ...template,
    pdf_categories: put(template.pdf_categories, old, next),
  })),
);

export const changeLine = changer<ReportLine>('Line', findLine, (at, old, next) =>
  changeCategory(at, (category) => ({ ...category, lines: put(category.lines, old, next) })),
);

export const changeComment = changer<LineComment>('Comment', findComment, (at, old, next) =>
  changeLine(at, (line) => ({ ...line, comments: put(line.comments, old, next) })),
);

/** The one type of which a line has several controls. */
const ADDITIONAL_INPUT = 'Additional Input';

/**
 * Changes a control of the line, or of the comment that `at` names. `next` gives the fields that change. When
 * there is no such control it gets `undefined`, and a new one is appended with the usual defaults. An
 * "Additional Input" without a uuid is always a new one.
 */
export function changeControl(
  at: Place,
  which: WhichControl,
  next: (control: InputControl | undefined) => Partial<InputControl>,
): Change {
  const { type } = which;
  const changed = (controls: InputControl[] | undefined, owner: string): InputControl[] => {
    const isAnother = type === ADDITIONAL_INPUT && !which.uuid;
    const old = isAnother ? undefined : controlIn(controls, which);
    if (old) return put(controls, old, { ...old, ...next(old) });

    // Derived, so that two phones that add the same control add one node.
    const uuid = which.uuid ?? (isAnother ? newUuid() : derivedUuid(`${owner} ${type}`));
    const now = stampNow();
    const removed = controls?.find((control) => control.uuid === uuid && control.type === type);
    return put(controls, removed, {
      [at.comment ? 'comment_input_control_id' : 'line_input_control_id']: null,
      prompt: at.comment && type === 'Media' ? 'Add Media' : type,
      values: [],
      data: [],
      is_deleted: 0,
      created_at: now,
      updated_at: now,
      ...next(undefined),
      type,
      uuid,
    });
  };
  return at.comment
    ? changeComment(at, (comment) => ({
        ...comment,
        comment_input_controls: changed(comment.comment_input_controls, comment.uuid),
      }))
    : changeLine(at, (line) => ({
        ...line,
        line_input_controls: changed(line.line_input_controls, line.uuid),
      }));
}

/** A value that the form does not hold yet is appended. */
export const changePdfValue = (
  template: string,
  mergeId: string,
  next: (entry: PDFDataEntry | undefined) => PDFDataEntry,
): Change =>
  changeTemplate({ template }, (form) => {
    const old = form.pdf_data?.find((entry) => entry.merge_id === mergeId);
    return { ...form, pdf_data: put(form.pdf_data, old, { ...next(old), merge_id: mergeId }) };
  });
