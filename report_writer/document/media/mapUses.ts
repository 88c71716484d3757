import { isDeleted, isForm, type Place, templateKey } from '../find';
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
import type { MediaTarget } from './targets';

/* The one walk over all that is placed below the templates: photos, videos and signatures. */

/** An item where it is placed. */
export interface Use {
  item: MediaItem;
  target: MediaTarget;
  /** Neither the item nor anything above it is deleted. */
  isLive: boolean;
}

/** Returns what replaces the item. `undefined` removes it. */
export type Visit = (use: Use) => MediaItem | undefined;

/** `owner` with `next` applied to each node of one of its lists; `owner` itself when no node changes. */
function within<Owner extends object, Node extends ReportNode>(
  owner: Owner,
  field: keyof Owner,
  isLive: boolean,
  next: (node: Node, isLive: boolean) => Node | undefined,
): Owner {
  const nodes = owner[field];
  if (!Array.isArray(nodes)) return owner;
  let copy: (Node | undefined)[] | undefined;
  for (let index = 0; index < nodes.length; index++) {
    const node: Node = nodes[index];
    const changed = node && next(node, isLive && !isDeleted(node));
    if (changed === node) continue;
    copy ??= [...nodes];
    copy[index] = changed;
  }
  return copy ? { ...owner, [field]: copy.filter((node) => node !== undefined) } : owner;
}

/** The item that a field holds by itself, or null. */
function single(item: MediaItem, target: MediaTarget, isLive: boolean, visit: Visit): MediaItem | null {
  return visit({ item, target, isLive: isLive && !isDeleted(item) }) ?? null;
}

const visiting = (visit: Visit, target: MediaTarget) => (item: MediaItem, isLive: boolean) =>
  visit({ item, target, isLive });

export function mapLine(line: ReportLine, at: Place, isLive: boolean, visit: Visit): ReportLine {
  const lineControl = (control: InputControl, isShown: boolean): InputControl => {
    if (control.type === 'Media')
      return within(control, 'data', isShown, visiting(visit, { type: 'details', at }));
    const plate = control.type === 'Nameplate' ? (control.data as NameplateData | null) : undefined;
    if (!plate?.image?.id) return control;
    const image = single(plate.image, { type: 'nameplate', at }, isShown, visit);
    return image === plate.image ? control : { ...control, data: { ...plate, image } };
  };
  const comment = (node: LineComment, isShown: boolean): LineComment => {
    // Comments are most of a report's nodes, so one without controls is passed at once.
    if (!node.comment_input_controls?.length) return node;
    const target: MediaTarget = { type: 'comment', at: { ...at, comment: node.uuid } };
    return within(node, 'comment_input_controls', isShown, (control: InputControl, isControlShown) =>
      control.type === 'Media' ? within(control, 'data', isControlShown, visiting(visit, target)) : control,
    );
  };
  return within(within(line, 'line_input_controls', isLive, lineControl), 'comments', isLive, comment);
}

export function mapCategory(
  category: ReportCategory,
  at: Place,
  isLive: boolean,
  visit: Visit,
): ReportCategory {
  const introduction = visiting(visit, { type: 'introductory_text_media', at });
  return within(
    within(category, 'introductory_text_media', isLive, introduction),
    'lines',
    isLive,
    (line: ReportLine, isShown) => mapLine(line, { ...at, line: line.uuid }, isShown, visit),
  );
}

function mapFormValue(entry: PDFDataEntry, template: string, isLive: boolean, visit: Visit): PDFDataEntry {
  const { merge_id, type = '', value } = entry;
  const element = { merge_id, type, label: entry.element_label, orderArray: entry.order };
  const at = { template, category: String(entry.category_id ?? '') };
  if (type === 'MediaUploader')
    return within(entry, 'value', isLive, visiting(visit, { type: 'pdf', at, element }));
  const signature = type.includes('Signature') ? (value as MediaItem | null | undefined) : undefined;
  if (!signature?.id) return entry;
  const next = single(signature, { type: 'sign', at, element }, isLive, visit);
  return next === signature ? entry : { ...entry, value: next };
}

export function mapTemplate(template: InspectionTemplate, isLive: boolean, visit: Visit): InspectionTemplate {
  const key = templateKey(template);
  return isForm(template)
    ? within(template, 'pdf_data', isLive, (entry: PDFDataEntry, isShown) =>
        mapFormValue(entry, key, isShown, visit),
      )
    : within(template, 'categories', isLive, (category: ReportCategory, isShown) =>
        mapCategory(category, { template: key, category: category.uuid }, isShown, visit),
      );
}

/** Also visits what is below deleted nodes. Only the paths to changed items are copied. */
export const mapUses = (report: Report, visit: Visit): Report =>
  within(report, 'inspectiontemplates', true, (template: InspectionTemplate, isLive) =>
    mapTemplate(template, isLive, visit),
  );
