import { isForm, listOf } from './find';
import { MERGE_RULES } from './mergeRules';
import { type AnyNode, childKinds, type KindName, NODE_KINDS, nodesOf, withNodes } from './nodeKinds';
import { sameValue } from './sameValue';
import type { Report } from './types';

const isNode = (node: unknown) => typeof node === 'object' && node !== null;

/** The first node of each identity. */
function byIdentity(kind: KindName, nodes: AnyNode[]): Map<string, AnyNode> {
  const found = new Map<string, AnyNode>();
  for (const node of nodes) {
    const identity = NODE_KINDS[kind].identity(node);
    if (!found.has(identity)) found.set(identity, node);
  }
  return found;
}

/** The owner itself when it holds just these nodes already. */
function holding(owner: AnyNode, kind: KindName, nodes: AnyNode[]): AnyNode {
  const held = nodesOf(owner, kind);
  const isSame = held.length === nodes.length && held.every((node, index) => node === nodes[index]);
  return isSame ? owner : withNodes(owner, kind, nodes);
}

const shareNumbers = (nodes: AnyNode[]) =>
  nodes.every(({ order }) => order !== undefined) &&
  new Set(nodes.map(({ order }) => String(order))).size < nodes.length;

/**
 * Where two people have moved nodes, or one has edited a node that the other has moved, two can have one number. The
 * service's places then decide, or each phone would keep its own. Only a whole list tells them.
 */
function asGiven(kind: KindName, nodes: AnyNode[], given: AnyNode[]): AnyNode[] {
  const { identity } = NODE_KINDS[kind];
  const places = new Map(given.map((node, index) => [identity(node), index]));
  const placeOf = (node: AnyNode) => places.get(identity(node)) ?? -1;
  return nodes.every((node) => placeOf(node) >= 0)
    ? [...nodes].sort((one, other) => placeOf(one) - placeOf(other))
    : nodes;
}

function mergeList(kind: KindName, local: AnyNode[], server: AnyNode[], template?: AnyNode): AnyNode[] {
  const rule = MERGE_RULES[kind];
  if (!rule) return local;
  const { identity } = NODE_KINDS[kind];
  let nodes = local.filter(isNode);
  const given = server.filter(isNode);
  const known = byIdentity(kind, nodes);
  for (const [index, theirs] of given.entries()) {
    const own = rule.match ? rule.match(nodes, theirs) : known.get(identity(theirs));
    const merged = own ? mergeNode(kind, own, theirs, template) : theirs;
    if (!own) nodes.splice(rule.appends ? nodes.length : index, 0, merged);
    else if (merged !== own) nodes[nodes.indexOf(own)] = merged;
    known.set(identity(theirs), merged);
  }
  if (rule.dropsMissing) {
    const kept = byIdentity(kind, given);
    nodes = nodes.filter((node) => kept.has(identity(node)));
  }
  if (nodes.length < 2 || !rule.sort) return nodes;
  return rule.sort(shareNumbers(nodes) ? asGiven(kind, nodes, given) : nodes, template);
}

function mergeNode(kind: KindName, local: AnyNode, server: AnyNode, above?: AnyNode): AnyNode {
  const template = kind === 'template' ? server : above;
  let node = MERGE_RULES[kind]?.take(local, server) ?? local;
  // Where the two disagree on a control's type, the local one keeps its answer in `data`.
  const own = childKinds(kind, node);
  for (const child of childKinds(kind, server))
    if (own.includes(child))
      node = holding(node, child, mergeList(child, nodesOf(node, child), nodesOf(server, child), template));
  return sameValue(node, local) ? local : node;
}

/** Drops the templates that the service removed for good, and the second of two categories with one uuid. */
function tidied(report: AnyNode): AnyNode {
  const removed = new Set(listOf<AnyNode>(report.deletedInspectionTemplates).map((it) => it?.template_guid));
  const templates = nodesOf(report, 'template')
    .filter(({ template_guid }) => !(template_guid && removed.has(template_guid)))
    .map((template) =>
      isForm(template)
        ? template
        : holding(template, 'category', [...byIdentity('category', nodesOf(template, 'category')).values()]),
    );
  return holding(report, 'template', MERGE_RULES.template?.sort?.(templates) ?? templates);
}

/**
 * The local report with the changes of the service's copy, which is whole or holds only what changed. Only
 * changed paths are copied: without a change the result is `local` itself. Throws for another report's copy.
 * It knows nothing of unsent edits; `takeServiceCopy` keeps those pieces out of the copy.
 */
export function MergeInspectionTemplateData(local: Report, copy: Report): Report {
  if (local.guid !== copy.guid) throw new Error('The copy is of another report');
  const merged = tidied(mergeNode('report', local as unknown as AnyNode, copy as unknown as AnyNode));
  return sameValue(merged, local) ? local : (merged as unknown as Report);
}
