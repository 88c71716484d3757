import { isDeleted } from './find';
import {
  type AnyNode,
  childKinds,
  type KindName,
  NODE_KINDS,
  type NodeEdit,
  nodesOf,
  withNodes,
} from './nodeKinds';
import { type Piece, pieceKey } from './pieces';
import { changedFields } from './sameValue';
import { addSeconds, nextStamp } from './stamps';
import type { Report } from './types';

interface StampedEdit {
  /** The report from before the edit, itself, when the edit altered nothing. */
  report: Report;
  pieces: Piece[];
}

/** A node on the way down the tree. */
interface Step {
  kind: KindName;
  edit: NodeEdit;
  owner?: Step;
  /** A node below it has named it as its holder. */
  holdsChange?: boolean;
}

interface Walk {
  now: string;
  pieces: Map<string, Piece>;
}

const sameNodes = (one: AnyNode[], other: AnyNode[]) =>
  one === other || (one.length === other.length && one.every((node, index) => node === other[index]));

function notePiece(walk: Walk, step: Step | undefined): void {
  if (!step) return;
  const piece = NODE_KINDS[step.kind].piece?.(step.edit);
  if (piece) walk.pieces.set(pieceKey(piece), piece);
  else notePiece(walk, step.owner);
}

function markHolders({ kind, edit, owner }: Step): void {
  const holders = NODE_KINDS[kind].holders?.(edit) ?? [];
  for (let above = owner; above; above = above.owner)
    if (holders.includes(above.kind)) above.holdsChange = true;
}

/** A node without a stamp would never take part in a merge. A template's copy stays as its master has it. */
function stampMissing(kind: KindName, node: AnyNode, now: string): AnyNode {
  if (kind === 'template') return node;
  let stamped = node.updated_at ? node : { ...node, updated_at: now };
  for (const child of childKinds(kind, node)) {
    const nodes = nodesOf(node, child);
    const next = nodes.map((each) => stampMissing(child, each, now));
    if (!sameNodes(nodes, next)) stamped = withNodes(stamped, child, next);
  }
  return stamped;
}

function stampList(walk: Walk, kind: KindName, before: AnyNode[], after: AnyNode[], owner: Step): AnyNode[] {
  const { identity } = NODE_KINDS[kind];
  const untouched = new Set(after);
  const replaced = before.filter((node) => !untouched.has(node));
  const had = new Set(before);
  const nodes = after.map((node) => {
    if (had.has(node)) return node;
    const index = replaced.findIndex((old) => identity(old) === identity(node));
    return stampNode(walk, kind, index < 0 ? undefined : replaced.splice(index, 1)[0], node, owner);
  });
  // The service keeps a node that an upload lacks, and the next pull would bring it back.
  for (const old of replaced)
    if (!nodes.some((node) => identity(node) === identity(old)))
      nodes.push(isDeleted(old) ? old : stampNode(walk, kind, old, { ...old, is_deleted: 1 }, owner));
  return nodes;
}

/**
 * What the app or the service changes by itself moves the old stamp on by one second, and a colour by two, so an entry
 * moves it on by three. Else a colleague's phone that does this to the same version could take away what was typed here.
 */
const ENTRY_SECONDS = 3;

function stampFor({ kind, edit }: Step, now: string): string {
  const old = edit.before?.updated_at;
  const seconds = NODE_KINDS[kind].yields?.(edit);
  if (!seconds) return nextStamp(old, now, now ? ENTRY_SECONDS : 1);
  const early = old ? addSeconds(old, seconds) : now;
  return nextStamp(old, early < now ? early : now);
}

function stampNode(
  walk: Walk,
  kind: KindName,
  before: AnyNode | undefined,
  after: AnyNode,
  owner?: Step,
): AnyNode {
  const { unsent = [] } = NODE_KINDS[kind];
  const children = childKinds(kind, after);
  const notOwn = ['updated_at', ...children.map((child) => NODE_KINDS[child].list)];
  const changed = before ? changedFields(before, after, notOwn) : [];
  const fields = changed.filter((field) => !unsent.includes(field));
  const step: Step = {
    kind,
    owner,
    edit: { before, after, fields, path: { ...owner?.edit.path, [kind]: after } },
  };
  if (!before || fields.length > 0) notePiece(walk, step);
  if (!before) {
    markHolders(step);
    return stampMissing(kind, after, walk.now);
  }

  let node = changed.length > 0 ? after : before;
  for (const child of children) {
    const [old, given] = [nodesOf(before, child), nodesOf(after, child)];
    const stamped = old === given ? old : stampList(walk, child, old, given, step);
    // Also where only the places in the list changed.
    if (!NODE_KINDS[child].piece && !sameNodes(old, stamped)) notePiece(walk, step);
    if (!sameNodes(nodesOf(node, child), stamped)) node = withNodes(node, child, stamped);
  }

  const unstamped = NODE_KINDS[kind].unstamped?.(step.edit) ?? [];
  const isStamped =
    kind !== 'report' && (step.holdsChange || fields.some((field) => !unstamped.includes(field)));
  if (isStamped) markHolders(step);
  const updated_at = isStamped ? stampFor(step, walk.now) : before.updated_at;
  return node.updated_at === updated_at ? node : { ...node, updated_at };
}

/**
 * Stamps what a change did to a report, and says which pieces it touched. It follows only the paths that the
 * change copied; a node that was copied but not altered gets its old identity back.
 */
export function stampEdit(before: Report, after: Report, now: string): StampedEdit {
  const walk: Walk = { now, pieces: new Map() };
  const report = stampNode(walk, 'report', before as unknown as AnyNode, after as unknown as AnyNode);
  return { report: report as unknown as Report, pieces: [...walk.pieces.values()] };
}
