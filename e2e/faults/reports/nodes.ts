import { isDeleted } from '../../../report_writer/document/find';
import {
  type AnyNode,
  childKinds,
  type KindName,
  NODE_KINDS,
  nodesOf,
} from '../../../report_writer/document/nodeKinds';
import type { Report } from '../../../report_writer/document/types';

/** One node of a report, with the fields that people enter. */
export interface Seen {
  kind: KindName;
  node: AnyNode;
  stamp: string;
  /** As JSON. */
  fields: Record<string, string>;
  /** The photo that it is or holds. When the file arrives, the service stamps the node a second later. */
  photo?: AnyNode;
}

const FIELDS = [
  ...['status', 'name', 'prompt', 'order', 'location_data', 'is_deleted', 'is_completed', 'is_selected'],
  ...['recommendation', 'value', 'data', 'description', 'title', 'comment_text'],
  ...['comment_dropdowns', 'introductory_text', 'color_code', 'inspector_flagging_guids'],
];

/** A file is told by its name: the service fills in the rest. */
const byName = (_: string, value: AnyNode | null) =>
  value?.filetype ? [value.name, isDeleted(value)] : value;

/** The photo and the numbers of a nameplate are answers of their own. Null is none. */
function plateFields(data: unknown): Record<string, string> {
  const answers = Object.entries(data && !Array.isArray(data) ? data : {});
  return Object.fromEntries(
    answers.flatMap(([name, value]) => (value === null ? [] : [[name, JSON.stringify(value, byName)]])),
  );
}

function see(kind: KindName, node: AnyNode): Seen {
  const isPlate = node.type === 'Nameplate';
  const lists = childKinds(kind, node).map((child) => NODE_KINDS[child].list);
  if (isPlate) lists.push('data');
  const own = FIELDS.filter(
    // An empty text or list is none: phone and service each write it in their own way. The order of comments stamps
    // nothing, so that no side can win it.
    (field) =>
      String(node[field] ?? '') !== '' &&
      !lists.includes(field) &&
      !(kind === 'comment' && field === 'order'),
  );
  const held = [node, node.value, (node.data as AnyNode | undefined)?.image] as (AnyNode | undefined)[];
  return {
    kind,
    node,
    stamp: node.updated_at ?? '',
    fields: {
      isThere: 'true',
      ...Object.fromEntries(own.map((field) => [field, JSON.stringify(node[field], byName)])),
      ...(isPlate && plateFields(node.data)),
    },
    photo: held.find((one) => one?.filetype),
  };
}

/** All nodes by their path, such as "/Home/Roof/Shingles". */
export function nodesByPath(report: Report | undefined): Map<string, Seen> {
  const nodes = new Map<string, Seen>();
  const visit = (kind: KindName, node: AnyNode, path: string) => {
    nodes.set(path, see(kind, node));
    for (const child of childKinds(kind, node))
      for (const one of nodesOf(node, child)) visit(child, one, `${path}/${NODE_KINDS[child].identity(one)}`);
  };
  if (report) visit('report', report as unknown as AnyNode, '');
  return nodes;
}

export const differingFields = (one: Seen | undefined, other: Seen | undefined): string[] =>
  Object.keys({ ...one?.fields, ...other?.fields }).filter(
    (field) => one?.fields[field] !== other?.fields[field],
  );
