import { type Change, changePdfValue, inTurn } from '../change';
import { findTemplate } from '../find';
import type { PDFDataEntry, PDFElementSpec, Report } from '../types';
import { ElementTypes, getMergeIds } from './elements';

// Every element on the screen looks its value up after each edit, so a list is indexed once.
const indexes = new WeakMap<PDFDataEntry[], Map<string, PDFDataEntry>>();

function entryOf(report: Report, template: string, mergeId = ''): PDFDataEntry | undefined {
  const entries = findTemplate(report, { template })?.pdf_data;
  if (!entries) return undefined;
  let index = indexes.get(entries);
  if (!index) {
    index = new Map();
    // Backwards: of two entries with one merge id the first counts.
    for (const entry of [...entries].reverse()) index.set(entry.merge_id, entry);
    indexes.set(entries, index);
  }
  return index.get(mergeId ?? '');
}

/** The element's own `value` counts only while `pdf_data` has no entry for it. An entry counts even with null or "". */
export function elementValue(report: Report, template: string, element: PDFElementSpec): unknown {
  return (entryOf(report, template, element.merge_id) ?? element).value;
}

/** Stores the value of an element, or of a table's cell. An entry keeps the type it was made with. */
export const setPDFArray =
  (template: string, element: PDFElementSpec, value: unknown): Change =>
  (report) => {
    const merge_id = element.merge_id ?? '';
    const type = typeof element.type === 'number' ? element.input_type : element.type;
    const template_id = findTemplate(report, { template })?.template_id;
    return changePdfValue(template, merge_id, (entry) => ({
      ...(entry ?? { template_id, type, merge_id }),
      value,
    }))(report);
  };

/**
 * Also sets `show_in_pdf` of the answers inside the box: 1 when the box is on, but 0 inside an inner box that is off.
 */
export const setExpandingBox =
  (template: string, box: PDFElementSpec, isOn: boolean): Change =>
  (report) => {
    const showsChildren = (child: PDFElementSpec) =>
      child.type !== ElementTypes.LayoutExpandingCheckBox || Boolean(elementValue(report, template, child));
    const shown = new Set(isOn ? getMergeIds(box, showsChildren) : []);
    const marks = getMergeIds(box)
      .filter((merge_id) => entryOf(report, template, merge_id))
      .map((merge_id) =>
        changePdfValue(template, merge_id, (entry) => ({
          ...entry,
          merge_id,
          show_in_pdf: shown.has(merge_id) ? 1 : 0,
        })),
      );
    return inTurn(setPDFArray(template, box, isOn), ...marks)(report);
  };
