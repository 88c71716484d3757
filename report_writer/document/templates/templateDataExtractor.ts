import { holdsDetails, isInspectionDetails } from '../categories/listing';
import { type ControlType, isChoice } from '../controlKinds';
import { isForm, listOf, live } from '../find';
import { ElementTypes, elementsWithin, getMergeIds, isSignature } from '../forms/elements';
import { mapTemplate } from '../media/mapUses';
import { withEmptyFields } from '../narrative/texts';
import type {
  InputControl,
  InspectionTemplate,
  LineComment,
  NameplateData,
  PDFCategory,
  PDFDataEntry,
  Report,
  ReportCategory,
  ReportLine,
} from '../types';

/** What an import keeps of the other report. */
export interface ImportSwitches {
  persistData: boolean;
  persistMedia: boolean;
}

const withFields = (data: unknown, fields: object) => ({ ...(data as object), ...fields });
const noList = () => ({ data: [] });
const noText = () => ({ data: '' });
const noChoice = ({ values }: InputControl) => ({
  data: [],
  values: values?.map((option) => ({ ...option, is_selected: false })),
});

/** What a control becomes when its answer is not kept, by type. */
const NO_ANSWER: Record<ControlType, (control: InputControl) => Partial<InputControl>> = {
  Media: () => ({}),
  Nameplate: ({ data }) => ({
    data: (data as NameplateData | null)?.image
      ? withFields(data, { modelNumber: '', serialNumber: '' })
      : {},
  }),
  Temperature: ({ data }) => ({ data: withFields(data, { type: '', value: '' }) }),
  TextBox: noText,
  Information: noText,
  Description: noChoice,
  'Additional Input': noChoice,
  CheckBox: noList,
  Location: noList,
  Rating: noList,
};

const noAnswer = (control: InputControl) => (NO_ANSWER[control.type as ControlType] ?? noList)(control);
const noFlags = { inspector_flagging_guids: [] };
/** A line without answers is open again. */
const notDone = { is_completed: false };
const noIntroduction = { introductory_text: '', introductory_text_dropdowns: [], ...noFlags };

/** The merge ids of a form's categories that are signed: a date there says when. */
const signedIds = ({ pdf_categories }: InspectionTemplate): string[] =>
  listOf<PDFCategory>(pdf_categories)
    .filter((category) => elementsWithin(category).some(({ type }) => isSignature(type)))
    .flatMap((category) => getMergeIds(category));

/**
 * A template of another report, cleared by the switches. All is stamped `now`, options too: the service sets up a
 * blank copy of the master under the same guid, and its nodes must lose the merge.
 */
export function templateDataExtractor(
  template: InspectionTemplate,
  { persistData, persistMedia }: ImportSwitches,
  now: string,
): InspectionTemplate {
  const source = persistMedia ? template : mapTemplate(template, true, () => undefined);
  const copy = <Node>(node: Node, ...changes: (Partial<Node> | false)[]): Node =>
    Object.assign({}, node, ...changes, { updated_at: now });

  if (isForm(source)) {
    const signed = signedIds(source);
    /** Never a signature, nor its date: it was given for the other report. */
    const isKept = ({ type, merge_id }: PDFDataEntry) =>
      !isSignature(type) &&
      !(type === ElementTypes.InputDate && signed.includes(merge_id)) &&
      (type === 'MediaUploader' ? persistMedia : persistData);
    return copy(source, {
      pdf_data: listOf<PDFDataEntry>(source.pdf_data)
        .filter(isKept)
        .map((entry) => copy(entry)),
    });
  }

  const controls = (list: InputControl[] | undefined) =>
    listOf<InputControl>(list).map((node) => {
      const control = copy(node, !persistData && noAnswer(node));
      if (isChoice(control)) control.values = control.values?.map((it) => copy(it));
      return control;
    });
  const comment = (node: LineComment) =>
    copy(persistData ? node : withEmptyFields(node), !persistData && { is_selected: false }, {
      comment_input_controls: controls(node.comment_input_controls),
    });
  const line = (node: ReportLine) =>
    copy(node, !persistData && notDone, !(persistData && persistMedia) && noFlags, {
      line_input_controls: controls(node.line_input_controls),
      comments: listOf<LineComment>(node.comments).map(comment),
    });
  const category = (node: ReportCategory) =>
    copy(node, !persistData && { ...noIntroduction, ...notDone }, {
      lines: listOf<ReportLine>(node.lines).map(line),
    });
  return copy(source, { categories: listOf<ReportCategory>(source.categories).map(category) });
}

/**
 * Clears the "Inspection Details" that the report would hide behind those of an earlier template: nobody could see or
 * mend what they say about the other order.
 */
export function withoutHiddenDetails(
  copies: InspectionTemplate[],
  report: Report,
  now: string,
): InspectionTemplate[] {
  const isCopy = ({ template_guid }: InspectionTemplate) =>
    copies.some((copy) => copy.template_guid === template_guid);
  let areShown = live(report.inspectiontemplates).some((it) => !isCopy(it) && holdsDetails(it));
  return copies.map((copy) => {
    const areHidden = areShown;
    areShown ||= holdsDetails(copy);
    if (!areHidden || isForm(copy)) return copy;
    const { categories } = templateDataExtractor(copy, { persistData: false, persistMedia: false }, now);
    return {
      ...copy,
      categories: copy.categories?.map((category, index) =>
        isInspectionDetails(category) ? (categories?.[index] ?? category) : category,
      ),
    };
  });
}
