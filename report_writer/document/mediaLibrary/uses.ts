import { isDeleted, isForm } from '../find';
import type {
  InputControl,
  InspectionTemplate,
  LineComment,
  MediaItem,
  NameplateData,
  PDFDataEntry,
  Report,
  ReportCategory,
  ReportLine,
  ReportNode,
} from '../types';

/* The one walk behind the media library's grid, its delete list and its deletion. */

/** A photo or video where it is placed. Cover, attachments and signatures are not part of the library. */
export interface Use {
  item: MediaItem;
  place: 'introduction' | 'line' | 'nameplate' | 'comment' | 'form';
  /** Neither the item nor anything above it is deleted. */
  isLive: boolean;
}

type Visit = (use: Use) => MediaItem;

/** `owner` with `next` applied to each node of one of its lists; `owner` itself when no node changes. */
function within<Owner extends object, Node extends ReportNode>(
  owner: Owner,
  field: keyof Owner,
  isLive: boolean,
  next: (node: Node, isLive: boolean) => Node,
): Owner {
  const nodes = owner[field];
  if (!Array.isArray(nodes)) return owner;
  let copy: Node[] | undefined;
  for (let place = 0; place < nodes.length; place++) {
    const node: Node = nodes[place];
    const changed = node && next(node, isLive && !isDeleted(node));
    if (changed === node) continue;
    copy ??= [...nodes];
    copy[place] = changed;
  }
  return copy ? { ...owner, [field]: copy } : owner;
}

/** Replaces each use by what `visit` gives, also below deleted nodes. Only the paths to changed items are copied. */
export function mapUses(report: Report, visit: Visit): Report {
  const itemAt = (place: Use['place']) => (item: MediaItem, isLive: boolean) =>
    visit({ item, place, isLive });
  const [inIntroduction, inLine, inComment, inForm] = [
    itemAt('introduction'),
    itemAt('line'),
    itemAt('comment'),
    itemAt('form'),
  ];

  const lineControl = (control: InputControl, isLive: boolean): InputControl => {
    if (control.type === 'Media') return within(control, 'data', isLive, inLine);
    const plate = control.type === 'Nameplate' ? (control.data as NameplateData | null) : undefined;
    if (!plate?.image?.id) return control;
    const image = visit({ item: plate.image, place: 'nameplate', isLive: isLive && !isDeleted(plate.image) });
    return image === plate.image ? control : { ...control, data: { ...plate, image } };
  };
  const commentControl = (control: InputControl, isLive: boolean) =>
    control.type === 'Media' ? within(control, 'data', isLive, inComment) : control;
  const comment = (node: LineComment, isLive: boolean) =>
    // Comments are most of a report's nodes, so one without controls is passed at once.
    node.comment_input_controls?.length
      ? within(node, 'comment_input_controls', isLive, commentControl)
      : node;
  const line = (node: ReportLine, isLive: boolean) =>
    within(within(node, 'line_input_controls', isLive, lineControl), 'comments', isLive, comment);
  const category = (node: ReportCategory, isLive: boolean) =>
    within(within(node, 'introductory_text_media', isLive, inIntroduction), 'lines', isLive, line);
  const formValue = (entry: PDFDataEntry, isLive: boolean) =>
    entry.type === 'MediaUploader' ? within(entry, 'value', isLive, inForm) : entry;

  return within(report, 'inspectiontemplates', true, (template: InspectionTemplate, isLive) =>
    isForm(template)
      ? within(template, 'pdf_data', isLive, formValue)
      : within(template, 'categories', isLive, category),
  );
}

/** A picture that came with the master template. */
const isFromTemplate = ({ item, place }: Use) =>
  place !== 'form' && place !== 'nameplate' && Boolean(item.onlineUrl?.includes('template-editor'));

/** The inspectors' own photos and videos, in the report's order and those of forms last. */
export function usesOf(report: Report): Use[] {
  const uses: Use[] = [];
  const ofForms: Use[] = [];
  mapUses(report, (use) => {
    if (!isFromTemplate(use)) (use.place === 'form' ? ofForms : uses).push(use);
    return use.item;
  });
  return uses.concat(ofForms);
}
