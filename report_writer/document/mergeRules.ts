import { holdsMedia, isChoice, kindOf } from './controlKinds';
import { isForm, listOf } from './find';
import { optionKey } from './lines/options';
import { type AnyNode, type KindName, nodesOf } from './nodeKinds';
import type { ControlOption } from './types';

/** How the nodes of one kind are merged. Their children are merged whatever the rule decides. */
interface MergeRule {
  /** Returns the local node with the fields that it takes from the service's. */
  take(local: AnyNode, server: AnyNode): AnyNode;
  /** A new node goes to the end of the list, not to the place that it has at the service. */
  appends?: boolean;
  /** Finds the local counterpart of a node of the service, where the kind's `identity` is not enough. */
  match?(nodes: AnyNode[], server: AnyNode): AnyNode | undefined;
  /** Local nodes that the service's list lacks are removed. */
  dropsMissing?: boolean;
  /** `template` is the service's. */
  sort?(nodes: AnyNode[], template?: AnyNode): AnyNode[];
}

// A missing stamp makes both comparisons false.
const isLater = (local: AnyNode, server: AnyNode) =>
  Boolean(local.updated_at && server.updated_at && server.updated_at > local.updated_at);
const isNotEarlier = (local: AnyNode, server: AnyNode) =>
  Boolean(local.updated_at && server.updated_at && server.updated_at >= local.updated_at);

/** A field that `from` lacks is removed. */
function withFields(node: AnyNode, from: AnyNode, fields: readonly string[]): AnyNode {
  const taken = { ...node };
  for (const field of fields)
    if (from[field] === undefined) delete taken[field];
    else taken[field] = from[field];
  return taken;
}

/** The local node with the service's fields, except the children in `list`. */
const withAllBut = (list: string, local: AnyNode, server: AnyNode) =>
  withFields({ ...local, ...server }, local, [list]);

/** For categories and lines, where the service wins a tie. A list that it lacks is emptied. */
const takesOnTie = (fields: string[], lists: string[]) => (local: AnyNode, server: AnyNode) => {
  if (!isNotEarlier(local, server)) return local;
  const taken = withFields(local, server, fields);
  for (const list of lists) if (server[list] || local[list]) taken[list] = server[list] || [];
  return taken;
};

const orderOf = ({ order }: AnyNode) =>
  order === null || Number.isNaN(Number(order)) ? Number.MAX_VALUE : Number(order);
const byOrder = (nodes: AnyNode[]) => [...nodes].sort((one, other) => orderOf(one) - orderOf(other));
const whenAllOrdered = (nodes: AnyNode[]) =>
  nodes.every(({ order }) => order !== undefined) ? byOrder(nodes) : nodes;
const whenDistinct = (nodes: AnyNode[]) =>
  new Set(nodes.map(orderOf)).size === nodes.length ? whenAllOrdered(nodes) : nodes;

const chosenAt = (comment: AnyNode) => String(comment.is_selected_updated_at ?? '');
const latestChosenFirst = (comments: AnyNode[]) =>
  [...comments].sort((a, b) => Number(chosenAt(b) > chosenAt(a)) - Number(chosenAt(b) < chosenAt(a)));

/** The service has got the file of an item that was not edited on the device since. */
const wasUploaded = (local?: AnyNode | null, server?: AnyNode | null) =>
  local?.online === 'offline' && local.edited === false && server?.online === 'online';

/** Moving an item adds only a second to its stamp, so two people who move it come to the same one. */
const withPlace = (local: AnyNode, server: AnyNode) =>
  local.updated_at === server.updated_at && server.order !== undefined && server.order !== local.order
    ? { ...local, order: server.order }
    : local;

const MEDIA: MergeRule = {
  take: (local, server) =>
    isLater(local, server) || wasUploaded(local, server) ? server : withPlace(local, server),
};
const ORDERED_MEDIA: MergeRule = { ...MEDIA, sort: whenAllOrdered };

const CONTROL = ['prompt', 'is_deleted', 'updated_at'];
const imageOf = (control: AnyNode) => (control.data as { image?: AnyNode | null } | null)?.image;

function takeLineControl(local: AnyNode, server: AnyNode): AnyNode {
  const later = isLater(local, server);
  const taken = later ? withFields(local, server, CONTROL) : local;
  if (holdsMedia(server)) return taken;
  // Also of an older list: `mergeAnswers` puts in what it lacks.
  if (isChoice(server)) return withFields(taken, server, ['data']);
  // Of two nameplates of one second too: if each side kept its own, what `mergeAnswers` puts in would never be sent.
  const takesPlate =
    kindOf(local).holds === 'image' &&
    (isNotEarlier(local, server) || wasUploaded(imageOf(local), imageOf(server)));
  return later || takesPlate ? withFields(taken, server, ['data', 'values']) : taken;
}

/** Takes the service's form, except the values, which are merged. */
function takeForm(local: AnyNode, server: AnyNode): AnyNode {
  const categories = nodesOf(nodesOf(server, 'pdfCategory').length > 0 ? server : local, 'pdfCategory');
  if (categories.length === 0 && nodesOf(server, 'pdfValue').length === 0) return local;
  return withFields({ ...server, pdf_categories: categories }, local, ['pdf_data']);
}

function takeTemplate(local: AnyNode, server: AnyNode): AnyNode {
  const own = isForm(server)
    ? takeForm(local, server)
    : withFields(local, server, ['location_data', 'order']);
  const stamped = !local.updated_at || isNotEarlier(local, server) ? server : local;
  const keys = {
    template_guid: server.template_guid || local.template_guid,
    template_id: server.template_id || local.template_id,
    template_uuid: server.template_uuid || (!isForm(server) && server.template_guid) || local.template_uuid,
    name: server.name,
  };
  return withFields(withFields(own, stamped, ['is_deleted', 'updated_at']), keys, Object.keys(keys));
}

/** A template made offline carries its master's id, which may be another template's at the service. */
const matchTemplate = (templates: AnyNode[], { template_guid, template_id }: AnyNode) =>
  templates.find((local) => template_guid && local.template_guid === template_guid) ??
  templates.find(
    (local) =>
      !(template_guid && local.template_guid) &&
      template_id &&
      String(local.template_id) === String(template_id),
  );

const REPORT = [
  'show_cl_dropdown',
  'status',
  'inspection_id',
  'is_comment_helper_enable',
  'is_cl_narrative_company',
  'limitLeft',
  'quotaLimit',
];

/**
 * An answer with changes names only the latest removals, so the earlier ones stay: the service would silently drop a
 * template that is added under such a guid. One that the service sends again is no longer removed.
 */
function withRemovals(local: AnyNode, server: AnyNode): AnyNode {
  const [known, given] = [local, server].map((report) =>
    listOf<AnyNode>(report.deletedInspectionTemplates),
  ) as [AnyNode[], AnyNode[]];
  const named = new Set([...given, ...nodesOf(server, 'template')].map((one) => one?.template_guid));
  const removals = [...known.filter((one) => !named.has(one?.template_guid)), ...given];
  return removals.length + known.length > 0 ? { ...local, deletedInspectionTemplates: removals } : local;
}

function takeReport(local: AnyNode, server: AnyNode): AnyNode {
  const hasBucket = typeof server.bucket_url === 'string';
  const taken = withFields(
    withRemovals(local, server),
    server,
    hasBucket ? [...REPORT, 'bucket_url', 'bucket_url_2'] : REPORT,
  );
  return server.cover_photo === null && local.cover_photo ? { ...taken, cover_photo: null } : taken;
}

const LINE = ['prompt', 'order', 'is_completed', 'is_printable', 'is_deleted', 'updated_at'];
const OPTION = ['order', 'value', 'is_deleted', 'is_selected', 'updated_at'];

const keyOf = (option: AnyNode) => optionKey(option as unknown as ControlOption);

/**
 * Of two ticks in one second the service's wins: if each phone kept its own, they would send them to each other for
 * ever. An option that was never moved on this device is sent without `order`, so the service keeps a colleague's new
 * one beside a tick of this device.
 */
function takeOption(local: AnyNode, server: AnyNode): AnyNode {
  if (isLater(local, server)) return withFields(local, server, OPTION);
  const { order = local.order } = server;
  return local.updated_at === server.updated_at ? withFields(local, { ...server, order }, OPTION) : local;
}

/** A form's categories have no rule: they come with their template. */
export const MERGE_RULES: Record<KindName, MergeRule | undefined> = {
  report: { take: takeReport },
  template: { take: takeTemplate, match: matchTemplate, sort: whenDistinct },
  category: {
    take: takesOnTie(
      [...LINE, 'introductory_text', 'is_selected'],
      ['inspector_flagging_guids', 'introductory_text_dropdowns'],
    ),
    appends: true,
    sort: byOrder,
  },
  introMedia: ORDERED_MEDIA,
  line: { take: takesOnTie(LINE, ['inspector_flagging_guids']), appends: true, sort: whenDistinct },
  lineControl: { take: takeLineControl },
  option: {
    // By its text where a template gave it no uuid.
    match: (options, server) => options.find((local) => keyOf(local) === keyOf(server)),
    take: takeOption,
    dropsMissing: true,
    sort: whenAllOrdered,
  },
  media: ORDERED_MEDIA,
  comment: {
    take: (local, server) =>
      isLater(local, server) ? withAllBut('comment_input_controls', local, server) : withPlace(local, server),
    sort: (comments, template) =>
      Number(template?.is_narrative_template) === 1 ? latestChosenFirst(comments) : whenAllOrdered(comments),
  },
  commentControl: {
    // A control whose uuid the comment has under another type is neither taken nor added.
    match: (controls, { uuid, type }) =>
      controls.find((local) => local.uuid === uuid && local.type === type) ??
      controls.find((local) => local.uuid === uuid),
    take: (local, server) =>
      local.type === server.type && isLater(local, server)
        ? withFields(local, server, [...CONTROL, 'values', ...(holdsMedia(server) ? [] : ['data'])])
        : local,
  },
  pdfCategory: undefined,
  pdfValue: {
    take(local, server) {
      if (!isLater(local, server))
        return local.updated_at === server.updated_at ? withFields(local, server, ['show_in_pdf']) : local;
      return server.type === 'MediaUploader' ? withAllBut('value', local, server) : server;
    },
    appends: true,
  },
  pdfMedia: ORDERED_MEDIA,
  // The indicators of several masters repeat their `order`, until a drag numbers them all.
  flag: {
    take: (local, server) => (isLater(local, server) ? server : local),
    appends: true,
    sort: whenDistinct,
  },
  libraryFile: {
    // Of a library file, the service's copy says whether it was edited, and not the local one.
    take: (local, server) =>
      isLater(local, server) || wasUploaded({ online: local.online, edited: server.edited }, server)
        ? server
        : local,
    appends: true,
  },
  attachment: MEDIA,
  cover: MEDIA,
};
