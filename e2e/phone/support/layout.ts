// Where the views lie, and which of them are on the screen.
import Yoga, { type Node } from 'yoga-layout';
import { isModal, isScroll, isTopLayer, styleOf } from './kinds';
import type { Box, Device, ShadowNode, View } from './types';
import { yogaNode } from './yogaStyle';

/**
 * The maps fill parent first and then children in order, so an outer modal comes before the one
 * inside it when the open modals are worked out.
 */
export interface Layout {
  boxes: Map<View, Box>;
  parents: Map<View, View | undefined>;
  /** How far a scroll view's content has moved. */
  scrolled: Map<View, { x: number; y: number }>;
}

export const createLayout = (): Layout => ({ boxes: new Map(), parents: new Map(), scrolled: new Map() });

type Transform = { translateX?: unknown; translateY?: unknown };
/**
 * Adds up the translations and ignores other steps: translateX 10, a scale, then translateX 5 give
 * x 15. What Number can't read, such as "50%", counts as 0.
 */
const movedBy = (transform: unknown) => {
  const steps = (Array.isArray(transform) ? transform : []) as Transform[];
  const sum = (name: keyof Transform) => steps.reduce((all, step) => all + (Number(step[name]) || 0), 0);
  return { x: sum('translateX'), y: sum('translateY') };
};

/** Places all views anew. Of transforms only those that move a view count. */
export function lay(layout: Layout, roots: Iterable<ShadowNode[]>, window: Device['window']) {
  // The scroll offsets are not cleared, since they must outlast each new placing.
  const { boxes, parents, scrolled } = layout;
  boxes.clear();
  parents.clear();

  const layOut = (
    node: ShadowNode,
    parent: View | undefined,
    left: number,
    top: number,
    placed: Map<ShadowNode, Node>,
  ) => {
    const { view } = node;
    view.latest = node;
    parents.set(view, parent);
    const made = placed.get(node);
    if (made) {
      const { left: x, top: y, width, height } = made.getComputedLayout();
      // A modal is a window of its own.
      const isWindow = isModal(view) || isTopLayer(view);
      const moved = movedBy(styleOf(node).transform);
      const [pageX, pageY] = isWindow ? [0, 0] : [left + x + moved.x, top + y + moved.y];
      boxes.set(view, { x, y, width, height, pageX, pageY });
    }
    // A node without a box passes its parent's origin on to its children. Scrolling shifts only
    // the children: in a scroll view at pageY 100, scrolled by 40, a child at y 60 lands at 120.
    const { pageX = left, pageY = top } = boxes.get(view) ?? {};
    const { x = 0, y = 0 } = (isScroll(view) && scrolled.get(view)) || {};
    for (const child of node.children) layOut(child, view, pageX - x, pageY - y, placed);
  };

  for (const nodes of roots) {
    const placed = new Map<ShadowNode, Node>();
    const root = Yoga.Node.create();
    for (const [i, node] of nodes.entries()) root.insertChild(yogaNode(node, window, placed), i);
    root.calculateLayout(window.width, window.height, Yoga.DIRECTION_LTR);
    for (const node of nodes) layOut(node, undefined, 0, 0, placed);
    // Yoga's nodes are not garbage collected, and the computed layouts must be read before this.
    root.freeRecursive();
  }
}

/**
 * From the nearest outwards, so that find gives the innermost match. A root gives an empty list.
 */
export const ancestorsOf = ({ parents }: Layout, view: View): View[] => {
  const parent = parents.get(view);
  return parent ? [parent, ...ancestorsOf({ parents } as Layout, parent)] : [];
};
