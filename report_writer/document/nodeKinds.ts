import { holdsMedia, isChoice } from './controlKinds';
import { isDeleted, listOf, templateKey } from './find';
import { type Piece, REST } from './pieces';
import type { InspectionTemplate } from './types';

/** A node of any kind, for the code that walks the table. */
export type AnyNode = Record<string, unknown> & { type?: unknown; updated_at?: string; is_deleted?: number };

export type KindName =
  | 'report'
  | 'template'
  | 'category'
  | 'introMedia'
  | 'line'
  | 'lineControl'
  | 'option'
  | 'media'
  | 'comment'
  | 'commentControl'
  | 'pdfCategory'
  | 'pdfValue'
  | 'pdfMedia'
  | 'flag'
  | 'libraryFile'
  | 'attachment'
  | 'cover';

/** What an edit did to one node. */
export interface NodeEdit {
  /** Missing when the node is new. */
  before?: AnyNode;
  after: AnyNode;
  /** Its own fields that changed. */
  fields: string[];
  /** The node and the nodes above it. */
  path: Partial<Record<KindName, AnyNode>>;
}

interface NodeKind {
  /** The owner's field that holds these nodes. */
  list: string;
  /** That field holds one node or null, not a list. */
  isSingle?: boolean;
  /** Unique within the owner. */
  identity(node: AnyNode): string;
  /** Every other field is the node's own. */
  children?(node: AnyNode): KindName[];
  /** Own fields whose change does not stamp the node. */
  unstamped?(edit: NodeEdit): string[];
  /**
   * For a change that must not beat what a colleague enters in the node meanwhile: by how many seconds its old stamp
   * moves on, in place of becoming now.
   */
  yields?(edit: NodeEdit): number | false;
  /** Own fields that belong to the service: a change is stored, but neither stamped nor sent. */
  unsent?: string[];
  /** The nodes above that are stamped with it, since the service may look for changes there. */
  holders?(edit: NodeEdit): (KindName | false)[];
  /** The piece that has to be sent after a change. Without it, that is the owner's piece. */
  piece?(edit: NodeEdit): Piece;
}

const by = (field: string) => (node: AnyNode) => String(node[field]);
const template = ({ path }: NodeEdit) => templateKey(path.template as unknown as InspectionTemplate);
const inDetails = ({ path }: NodeEdit) => Number(path.category?.is_inspection_details) === 1;
const inNarrative = ({ path }: NodeEdit) => Number(path.template?.is_narrative_template) === 1;
const wasDeleted = ({ after, fields }: NodeEdit) => fields.includes('is_deleted') && isDeleted(after);

const changesOnly = ({ fields }: NodeEdit, ...allowed: string[]) =>
  fields.every((field) => allowed.includes(field));

const STATE_FIELDS = ['order', 'is_completed', 'is_deleted_from_rml'];

/**
 * 1 when the node was only moved or marked complete, or another version of the photo was taken out of the library, or the
 * node is stamped as a holder; 2 when it was given a colour, which a colleague's move must not take away.
 */
function unlessEntered(edit: NodeEdit): number | false {
  if (changesOnly(edit, ...STATE_FIELDS)) return 1;
  return changesOnly(edit, ...STATE_FIELDS, 'inspector_flagging_guids') && 2;
}

/** How and where the card of a narrative comment shows. */
const CARD_FIELDS = ['is_expanded', 'is_checked', 'order'];

/**
 * A photo puts its comment into the report. That must not replace a text, but a colleague who only opens and closes the
 * card must not take the comment out again. A comment that is not in the report has no new text: typing selects it.
 */
function yieldsInNarrative(edit: NodeEdit): number | false {
  if (!inNarrative(edit)) return false;
  if (changesOnly(edit, ...CARD_FIELDS)) return 1;
  return changesOnly(edit, ...CARD_FIELDS, 'is_selected', 'is_selected_updated_at') && 60;
}

/**
 * Whether a change of a narrative comment also stamps its category: when its card is opened, closed or moved, and
 * when the comment comes from the library. Such a one lacks `add_to_template`, which the form sets.
 */
const concernsCategory = ({ before, after, fields }: NodeEdit) =>
  before
    ? fields.some((field) => field === 'is_expanded' || field === 'order') ||
      (isDeleted(before) && !isDeleted(after))
    : after.add_to_template === undefined;

/** A removed narrative comment takes its photos with it. */
const goesWithComment = (edit: NodeEdit) => inNarrative(edit) && isDeleted(edit.path.comment ?? {});

export const NODE_KINDS: Record<KindName, NodeKind> = {
  report: {
    list: '',
    identity: by('guid'),
    children: () => ['template', 'flag', 'libraryFile', 'attachment', 'cover'],
    unsent: ['limitLeft', 'quotaLimit', 'bucket_url', 'bucket_url_2'],
    piece: () => REST,
  },
  template: {
    list: 'inspectiontemplates',
    identity: (node) => templateKey(node as unknown as InspectionTemplate),
    children: () => ['category', 'pdfCategory', 'pdfValue'],
    unsent: ['template_id'],
    piece: (edit) =>
      edit.before && edit.fields.every((field) => field === 'location_data')
        ? { kind: 'locations', template: template(edit) }
        : REST,
  },
  category: {
    list: 'categories',
    identity: by('uuid'),
    children: () => ['introMedia', 'line'],
    unsent: ['template_id'],
    yields: unlessEntered,
    piece: (edit) => ({ kind: 'category', template: template(edit), category: String(edit.after.uuid) }),
  },
  introMedia: {
    list: 'introductory_text_media',
    identity: by('id'),
    yields: unlessEntered,
    holders: () => ['category'],
  },
  line: {
    list: 'lines',
    identity: by('uuid'),
    children: () => ['lineControl', 'comment'],
    yields: unlessEntered,
    holders: (edit) => [(edit.before ? edit.fields.includes('order') : inDetails(edit)) && 'category'],
  },
  lineControl: {
    list: 'line_input_controls',
    identity: by('uuid'),
    children: (control) => (holdsMedia(control) ? ['media'] : isChoice(control) ? ['option'] : []),
    holders: (edit) => [inDetails(edit) && 'line'],
  },
  option: {
    list: 'values',
    identity: by('uuid'),
    yields: unlessEntered,
    holders: () => ['lineControl'],
  },
  media: {
    list: 'data',
    identity: by('id'),
    yields: unlessEntered,
    holders: (edit) => [
      'lineControl',
      'commentControl',
      wasDeleted(edit) && !goesWithComment(edit) && 'category',
    ],
  },
  comment: {
    list: 'comments',
    identity: by('uuid'),
    children: () => ['commentControl'],
    // A new standard comment renumbers all others, which must not beat a colleague's edit of them.
    unstamped: (edit) => (inNarrative(edit) ? [] : ['order']),
    yields: yieldsInNarrative,
    holders: (edit) => [inNarrative(edit) && concernsCategory(edit) && 'category'],
  },
  commentControl: {
    list: 'comment_input_controls',
    identity: (control) => `${control.uuid} ${control.type}`,
    children: (control) => (holdsMedia(control) ? ['media'] : []),
  },
  pdfCategory: {
    list: 'pdf_categories',
    identity: by('uuid'),
    unsent: ['template_id'],
    // The patch of a form's category carries no elements.
    piece: (edit) =>
      edit.before && !edit.fields.includes('elements')
        ? { kind: 'formCategory', template: template(edit), category: String(edit.after.uuid) }
        : REST,
  },
  pdfValue: {
    list: 'pdf_data',
    identity: by('merge_id'),
    children: (entry) => (entry.type === 'MediaUploader' ? ['pdfMedia'] : []),
    unsent: ['template_id'],
    // Closing or opening the box around it must not beat what a colleague enters there.
    yields: ({ fields }) => fields.join() === 'show_in_pdf' && 1,
    piece: (edit) => ({ kind: 'formValues', template: template(edit) }),
  },
  pdfMedia: { list: 'value', identity: by('id'), yields: unlessEntered, holders: () => ['pdfValue'] },
  flag: { list: 'inspectorFlagList', identity: by('guid'), piece: () => ({ kind: 'indicators' }) },
  libraryFile: {
    list: 'report_media_library_files',
    identity: by('uuid'),
    piece: () => ({ kind: 'library' }),
  },
  attachment: { list: 'attachments', identity: by('id'), piece: () => ({ kind: 'attachments' }) },
  cover: { list: 'cover_photo', isSingle: true, identity: () => 'cover', piece: () => ({ kind: 'cover' }) },
};

export const childKinds = (kind: KindName, node: AnyNode): KindName[] =>
  NODE_KINDS[kind].children?.(node) ?? [];

/** The owner's nodes of a kind, as a list also where there is only one. */
export function nodesOf(owner: AnyNode, kind: KindName): AnyNode[] {
  const { list, isSingle } = NODE_KINDS[kind];
  const held = owner[list];
  return isSingle && held ? [held as AnyNode] : listOf(held);
}

export function withNodes(owner: AnyNode, kind: KindName, nodes: AnyNode[]): AnyNode {
  const { list, isSingle } = NODE_KINDS[kind];
  return { ...owner, [list]: isSingle ? (nodes[0] ?? null) : nodes };
}
