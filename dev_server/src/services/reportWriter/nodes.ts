/** The kinds of node in a report: how each is identified, and which of its fields are lists of child nodes. */
import type { Record_, Value } from '../../contract.ts';
import { isRecord } from '../../office/values.ts';

export interface Kind {
  /** The fields that identify a node inside its list. */
  identity: string[];
  children?: (node: Record_) => Record<string, Kind>;
  /** The upload of a media item names this node if the item lies below it. */
  isPlace?: true;
}

const choices = new Set<Value | undefined>(['Description', 'Additional Input', 'CheckBox']);

/** A photo, a video or an attachment. */
export const mediaItem: Kind = { identity: ['id'] };
export const libraryFile: Kind = { identity: ['uuid'] };
const option: Kind = { identity: ['uuid'] };

const control: Kind = {
  identity: ['uuid'],
  children: ({ type }): Record<string, Kind> =>
    type === 'Media' ? { data: mediaItem } : choices.has(type) ? { values: option } : {},
};
const commentControl: Kind = { ...control, identity: ['uuid', 'type'] };
const comment: Kind = {
  identity: ['uuid'],
  isPlace: true,
  children: () => ({ comment_input_controls: commentControl }),
};
const line: Kind = {
  identity: ['uuid'],
  isPlace: true,
  children: () => ({ line_input_controls: control, comments: comment }),
};
const category: Kind = {
  identity: ['uuid'],
  isPlace: true,
  children: () => ({ lines: line, introductory_text_media: mediaItem }),
};
export const formValue: Kind = {
  identity: ['merge_id'],
  children: ({ type }): Record<string, Kind> => (type === 'MediaUploader' ? { value: mediaItem } : {}),
};
export const template: Kind = {
  identity: ['template_guid'],
  isPlace: true,
  children: () => ({ categories: category, pdf_categories: category, pdf_data: formValue }),
};

/** The lists at the top of a report. */
export const reportLists: Record<string, Kind> = {
  inspectiontemplates: template,
  inspectorFlagList: { identity: ['guid'] },
  attachments: mediaItem,
  report_media_library_files: libraryFile,
};

/** A node without identity is known by its content, so that a repeated request doesn't add it again. */
export const keyOf = ({ identity }: Kind, node: Record_): string =>
  (node[identity[0] ?? ''] ?? null) === null
    ? JSON.stringify(node)
    : identity.map((field) => node[field]).join(' ');

export const nodesIn = (list: Value | undefined): Record_[] =>
  Array.isArray(list) ? list.filter(isRecord) : [];

export const liveIn = (list: Value | undefined): Record_[] =>
  nodesIn(list).filter((node) => Number(node.is_deleted) !== 1);

export const without = (node: Record_, fields: readonly string[]): Record_ =>
  Object.fromEntries(Object.entries(node).filter(([field]) => !fields.includes(field)));

/** The node with other entries in one of its lists; the node itself when they are the same objects. */
export function withList(node: Record_, field: string, next: Record_[]): Record_ {
  const held = node[field];
  const same =
    Array.isArray(held) && held.length === next.length && next.every((one, at) => one === held[at]);
  return same ? node : { ...node, [field]: next };
}
