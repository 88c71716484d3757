import { newUuid } from '@/platform/uuid';
import { type Change, changeCategory, changeTemplate } from '../change';
import { findCategory, findLine, isDeleted, listOf, live, type Place } from '../find';
import type { MediaTarget } from '../media/targets';
import { stampNow } from '../stamps';
import type { InputControl, MediaItem, NameplateData, Report, ReportCategory, ReportLine } from '../types';

const ENDS_IN_NUMBER = / [+-]?(\d+(\.\d+)?|\.\d+)(e[+-]?\d+)?$/i;

/** The name of a copy. Only the last digit is raised, so "Roof 19" gives "Roof 110". */
export function modifyString(name: string, taken: readonly string[]): string {
  if (!name) return '2';
  const next = ENDS_IN_NUMBER.test(name) ? name.slice(0, -1) + (Number(name.slice(-1)) + 1) : `${name} 2`;
  return taken.includes(next) ? modifyString(next, taken) : next;
}

/** Gives the item that the copy holds in place of a live one of the source. */
type CopyItem = (item: MediaItem, target: MediaTarget) => MediaItem;

const copyItems = (items: unknown, target: MediaTarget, copyItem: CopyItem) =>
  listOf<MediaItem>(items).map((item) => (isDeleted(item) ? item : copyItem(item, target)));

/** Controls keep their uuids, which need to be unique only within their line or comment. */
const copyControls = (controls: InputControl[], at: Place, copyItem: CopyItem): InputControl[] =>
  controls.map((control) => {
    if (isDeleted(control)) return control;
    if (control.type === 'Media' && Array.isArray(control.data)) {
      const type = at.comment ? 'comment' : 'details';
      return { ...control, data: copyItems(control.data, { type, at }, copyItem) };
    }
    const plate = control.data as NameplateData | undefined;
    if (control.type !== 'Nameplate' || !plate?.image?.id) return control;
    const [image] = copyItems([plate.image], { type: 'nameplate', at }, copyItem);
    return { ...control, data: { ...plate, image } };
  });

const keepItem: CopyItem = (item) => item;

/** `category` is where the copy will stand. */
function copyLine(line: ReportLine, category: Place, copyItem: CopyItem): ReportLine {
  const at = { ...category, line: newUuid() };
  const ofLine = isDeleted(line) ? keepItem : copyItem;
  const comments = line.comments?.map((comment) => {
    const uuid = newUuid();
    const controls = comment.comment_input_controls;
    const ofComment = isDeleted(comment) ? keepItem : ofLine;
    return {
      ...comment,
      uuid,
      ...(controls && {
        comment_input_controls: copyControls(controls, { ...at, comment: uuid }, ofComment),
      }),
    };
  });
  const controls = line.line_input_controls;
  return {
    ...line,
    uuid: at.line,
    ...(controls && { line_input_controls: copyControls(controls, at, ofLine) }),
    ...(comments && { comments }),
  };
}

function copyCategory(category: ReportCategory, template: string, copyItem: CopyItem): ReportCategory {
  const at = { template, category: newUuid() };
  const media = category.introductory_text_media;
  return {
    ...category,
    uuid: at.category,
    lines: listOf<ReportLine>(category.lines).map((line) => copyLine(line, at, copyItem)),
    ...(media && {
      introductory_text_media: copyItems(media, { type: 'introductory_text_media', at }, copyItem),
    }),
  };
}

/** Names the copy and renumbers the whole list, deleted nodes included. */
function insertAfter<Node extends ReportLine | ReportCategory>(nodes: Node[] = [], source: Node, copy: Node) {
  const taken = live(nodes).map(({ prompt }) => prompt);
  const named = { ...copy, prompt: modifyString(source.prompt, taken), updated_at: stampNow() };
  return nodes
    .flatMap((node) => (node.uuid === source.uuid ? [node, named] : [node]))
    .map((node, order) => (String(node.order) === String(order) ? node : { ...node, order }));
}

export interface Duplicate {
  /** Of the copy. */
  at: Place;
  insert: Change;
}

/** A copy of the line that `at` names, else of its category. Nothing when that has been deleted. */
export function duplicateOf(report: Report, at: Place, copyItem = keepItem): Duplicate | undefined {
  const category = findCategory(report, at);
  if (!category || isDeleted(category)) return undefined;
  if (!at.line) {
    const copy = copyCategory(category, at.template, copyItem);
    return {
      at: { ...at, category: copy.uuid },
      insert: changeTemplate(at, (template) => ({
        ...template,
        categories: insertAfter(template.categories, category, copy),
      })),
    };
  }
  const line = findLine(report, at);
  if (!line || isDeleted(line)) return undefined;
  const copy = copyLine(line, at, copyItem);
  return {
    at: { ...at, line: copy.uuid },
    insert: changeCategory(at, (owner) => ({ ...owner, lines: insertAfter(owner.lines, line, copy) })),
  };
}
