import { isForm, listOf } from '../find';
import { type AnyNode, isChoice } from '../nodeKinds';
import type {
  InputControl,
  InspectionTemplate,
  LineComment,
  PDFDataEntry,
  ReportCategory,
  ReportLine,
} from '../types';

/** What an import keeps of the other report. */
export interface ImportSwitches {
  persistData: boolean;
  persistMedia: boolean;
}

type Kept = 'both' | 'data' | 'media' | 'none';
/** The fields that change, by what is kept. Without an entry the node stays as it is. */
type Clearing<Node> = Partial<Record<Kept, (node: Node) => Partial<Node>>>;

const withoutData = <Node>(clear: (node: Node) => Partial<Node>): Clearing<Node> => ({
  media: clear,
  none: clear,
});

const noEntries = () => ({ data: [] });
const noText = withoutData<InputControl>(() => ({ data: '' }));
const noChoice = withoutData<InputControl>(({ values }) => ({
  data: [],
  values: values?.map((option) => ({ ...option, is_selected: false })),
}));
const over =
  (fields: object) =>
  ({ data }: InputControl) => ({ data: { ...(data as object), ...fields } });

const OTHER_CONTROL = withoutData<InputControl>(noEntries);
const LINE_CONTROLS: Record<string, Clearing<InputControl>> = {
  Media: { data: noEntries, none: noEntries },
  Nameplate: {
    data: over({ image: {} }),
    media: over({ modelNumber: '', serialNumber: '' }),
    none: () => ({ data: {} }),
  },
  Temperature: withoutData(over({ type: '', value: '' })),
  TextBox: noText,
  Information: noText,
  Description: noChoice,
  'Additional Input': noChoice,
};

const lineControl = (type: string) => LINE_CONTROLS[type] ?? OTHER_CONTROL;

function commentControl(type: string): Clearing<InputControl> {
  if (type === 'Media') return lineControl(type);
  return { media: type === 'Nameplate' ? () => ({ data: {} }) : lineControl(type).media, none: noEntries };
}

const noIntroduction = () => ({
  introductory_text: '',
  introductory_text_dropdowns: [],
  inspector_flagging_guids: [],
});
const CATEGORY: Clearing<ReportCategory> = {
  data: () => ({ introductory_text_media: [] }),
  media: noIntroduction,
  none: () => ({ ...noIntroduction(), introductory_text_media: [] }),
};

const noFlags = () => ({ inspector_flagging_guids: [] });
const LINE: Clearing<ReportLine> = { data: noFlags, media: noFlags, none: noFlags };
const COMMENT = withoutData<LineComment>(() => ({ is_selected: false }));

/** Which values of a form are kept. Never a signature: it was given for the other report. */
function keepsFormValue(kept: Kept, type = ''): boolean {
  if (kept === 'none' || type.includes('Signature')) return false;
  return kept === 'both' || (type === 'MediaUploader') === (kept === 'media');
}

/**
 * A template of another report, cleared by the switches. All is stamped `now`, options too: the service sets up a
 * blank copy of the master under the same guid, and its nodes must lose the merge.
 */
export function templateDataExtractor(
  template: InspectionTemplate,
  { persistData, persistMedia }: ImportSwitches,
  now: string,
): InspectionTemplate {
  const kept: Kept = persistData ? (persistMedia ? 'both' : 'data') : persistMedia ? 'media' : 'none';
  const copy = <Node>(node: Node, clearing: Clearing<Node> = {}, children?: Partial<Node>): Node => ({
    ...node,
    ...clearing[kept]?.(node),
    ...children,
    updated_at: now,
  });
  if (isForm(template)) {
    const values = listOf<PDFDataEntry>(template.pdf_data).filter(({ type }) => keepsFormValue(kept, type));
    return copy(template, {}, { pdf_data: values.map((it) => copy(it)) });
  }

  const controls = (list: InputControl[] | undefined, clearingOf: typeof lineControl) =>
    listOf<InputControl>(list).map((source) => {
      const control = copy(source, clearingOf(source.type));
      if (isChoice(control as unknown as AnyNode)) control.values = control.values?.map((it) => copy(it));
      return control;
    });
  const comment = (node: LineComment) =>
    copy(node, COMMENT, { comment_input_controls: controls(node.comment_input_controls, commentControl) });
  const line = (node: ReportLine) =>
    copy(node, LINE, {
      line_input_controls: controls(node.line_input_controls, lineControl),
      comments: listOf<LineComment>(node.comments).map(comment),
    });
  const category = (node: ReportCategory) =>
    copy(node, CATEGORY, { lines: listOf<ReportLine>(node.lines).map(line) });
  return copy(template, {}, { categories: listOf<ReportCategory>(template.categories).map(category) });
}
