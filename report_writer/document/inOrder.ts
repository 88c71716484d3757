import { isDeleted, listOf } from './find';
import type { ReportNode } from './types';

const uuidOf = (node: object) => String((node as { uuid?: unknown }).uuid);

/**
 * `nodes` as they are now, in the order that a screen has kept: those of `keys`, then any that came meanwhile, then
 * the deleted ones. `order` is counted from `base`. A node that has the right `order` already is not copied.
 */
export function inOrder<Node extends ReportNode & { order?: unknown }>(
  nodes: readonly Node[] | undefined,
  keys: readonly string[],
  base: number,
  keyOf: (node: Node) => string = uuidOf,
): Node[] {
  const places = new Map(keys.map((key, index) => [key, index]));
  const rankOf = (node: Node) =>
    isDeleted(node) ? keys.length + 1 : (places.get(keyOf(node)) ?? keys.length);
  return [...listOf<Node>(nodes)]
    .sort((one, other) => rankOf(one) - rankOf(other))
    .map((node, index) => (node.order === base + index ? node : { ...node, order: base + index }));
}
