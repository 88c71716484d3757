// React Native's renderer draws into this tree of nodes. The display gives them their places.
import type { Box, Props, ShadowNode, View } from '../support/types';
import { display, guarded, nothing, own } from './outside';
import { checkProps } from './viewProps';

type Answer = (...numbers: number[]) => void;
type Handler = (instance: unknown, type: string, event: object) => void;

/** A node is never changed: a new version replaces it. The versions of one view share their `view`. */
class Node implements ShadowNode {
  // Reanimated hands these on as they are.
  REANIMATED_MAGIC_KEY = true;
  view: View;
  props: Props;
  children: ShadowNode[];
  constructor(view: View, props: Props, children: ShadowNode[]) {
    this.view = view;
    this.props = props;
    this.children = children;
  }
}

/**
 * A null or undefined value removes a prop, while 0, false and '' stay: `{ a: 1, b: 2 }` with `{
 * b: null, c: 3 }` gives `{ a: 1, c: 3 }`.
 */
const merged = (old: Props, changes: Props): Props =>
  Object.fromEntries(Object.entries({ ...old, ...changes }).filter(([, value]) => value != null));

/**
 * Undefined if there is no node or the display has no box for its view. The callers below each
 * decide what that means.
 */
const boxOf = (node: ShadowNode | undefined): Box | undefined => node && display.boxOf(node.view);
/**
 * Position on the page, then size. A node without a box gives four zeros, not an error.
 */
const rectangle = (node: ShadowNode): [number, number, number, number] => {
  const { pageX = 0, pageY = 0, width = 0, height = 0 } = boxOf(node) ?? {};
  return [pageX, pageY, width, height];
};

const measuring = {
  measure(node: ShadowNode, answer: Answer) {
    // Without a box the callback is not called at all, unlike `measureLayout`, which calls `fail`.
    const box = boxOf(node);
    if (box) answer(box.x, box.y, box.width, box.height, box.pageX, box.pageY);
  },
  measureInWindow(node: ShadowNode, answer: Answer) {
    if (boxOf(node)) answer(...rectangle(node));
  },
  measureLayout(node: ShadowNode, ancestor: ShadowNode, fail: () => void, answer: Answer) {
    const [inner, outer] = [boxOf(node), boxOf(ancestor)];
    // Both positions are on the page, so their difference is the place within the ancestor: 50
    // inside 20 gives 30.
    if (inner && outer)
      answer(inner.pageX - outer.pageX, inner.pageY - outer.pageY, inner.width, inner.height);
    else fail();
  },
  setNativeProps(node: ShadowNode, props: Props) {
    // Writes into `view.latest`, whichever version of the view the caller holds, and changes that
    // node in place.
    Object.assign(node.view.latest.props, props);
    display.redraw();
  },
};

/**
 * The top nodes of each root, as the last `completeRoot` gave them.
 */
export const roots = new Map<number, ShadowNode[]>();
/**
 * Every view that was created, by tag. A view stays here after it has left the tree, so `viewOf`
 * still finds it.
 */
const views = new Map<number, View>();
const URGENT = 2;
const DEFAULT = 32;
/**
 * The priority of the event being handled. React asks for it through
 * `unstable_getCurrentEventPriority`.
 */
let priority = DEFAULT;
let handler: Handler = nothing;

/**
 * The priority holds only while the handler runs. `guarded` catches what the handler throws, so
 * the old value comes back even then, and an event sent from within another restores the outer
 * one.
 */
export function dispatch(node: ShadowNode, type: string, event: object, isUrgent = true) {
  const before = priority;
  priority = isUrgent ? URGENT : DEFAULT;
  guarded(type, handler)(node.view.instance, type, { target: node.view.tag, ...own(event) });
  priority = before;
}

export const viewOf = (tag: number) => views.get(tag);

/** A step of an animation that runs outside React. */
export function animate({ view }: ShadowNode, updates: Props) {
  // Kept apart from the props, so a new version from React does not wipe it out. Later updates win
  // over earlier ones, and names they do not mention stay.
  view.animated = { ...view.animated, ...own(updates) };
  display.redraw();
}

Object.assign(globalThis, {
  nativeFabricUIManager: {
    ...measuring,
    createNode(tag: number, name: string, _root: number, props: Props, instance: unknown) {
      checkProps(name, instance);
      // View and node refer to each other, so the view exists for a moment without `latest`, hence
      // the cast.
      const view = { tag, name, instance } as View;
      view.latest = new Node(view, merged({}, props), []);
      views.set(tag, view);
      return view.latest;
    },
    cloneNode: ({ view, props, children }: ShadowNode) => new Node(view, props, children),
    // Without a second argument the clone starts with no children; it does not take over the old
    // ones.
    cloneNodeWithNewChildren: ({ view, props }: ShadowNode, children: ShadowNode[] = []) =>
      new Node(view, props, children),
    cloneNodeWithNewProps: ({ view, props, children }: ShadowNode, changes: Props) =>
      new Node(view, merged(props, changes), children),
    cloneNodeWithNewChildrenAndProps(
      { view, props }: ShadowNode,
      first: ShadowNode[] | Props,
      second: Props | ShadowNode[] = [],
    ) {
      // Callers pass children and props in either order; the array is the children. If only props
      // are given, there are no children.
      const [children, changes] = Array.isArray(first) ? [first, second] : [second, first];
      return new Node(view, merged(props, changes as Props), children as ShadowNode[]);
    },
    appendChild(parent: ShadowNode, child: ShadowNode) {
      parent.children.push(child);
      return parent;
    },
    createChildSet: () => [],
    appendChildToSet: (set: ShadowNode[], child: ShadowNode) => void set.push(child),
    // The set replaces everything that the root had before, and only now does the display draw it.
    completeRoot(root: number, set: ShadowNode[]) {
      roots.set(root, set);
      display.redraw();
    },
    registerEventHandler(given: Handler) {
      handler = given;
    },
    dispatchCommand: (node: ShadowNode, name: string, given: unknown[]) =>
      display.command(node.view.latest, name, given),
    findShadowNodeByTag_DEPRECATED: (tag: number) => views.get(tag)?.latest,
    // There is no animation, so it counts as done at once.
    configureNextLayoutAnimation: (_config: object, done?: () => void) => done?.(),
    compareDocumentPosition: () => 0,
    getBoundingClientRect: rectangle,
    setIsJSResponder: nothing,
    sendAccessibilityEvent: nothing,
    suspendOnActiveViewTransition: nothing,
    unstable_DefaultEventPriority: DEFAULT,
    unstable_DiscreteEventPriority: URGENT,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => priority,
  },
});

const parentOf = (node: ShadowNode) => display.parentOf(node.view);
const scrollOf = (node: ShadowNode) => {
  const { x, y } = display.scrollOf(node.view);
  return [x, y];
};
/**
 * Only raw text nodes carry words. Others join those of their children without a space: 'Hi ' and
 * 'there' give 'Hi there'.
 */
const textOf = ({ view, props, children }: ShadowNode): string =>
  view.name === 'RCTRawText' ? String(props.text ?? '') : children.map(textOf).join('');

/** Element references: `ref.current.getBoundingClientRect()` and the like. */
export const NativeDOMCxx = {
  ...measuring,
  linkRootNode: (_root: number, instance: unknown) => ({ instance }),
  compareDocumentPosition: () => 0,
  getElementById: () => null,
  // A reference may hold an older version of the node, so the children come from `view.latest`.
  getChildNodes: (node: ShadowNode) => node.view.latest.children.map(({ view }) => view.instance),
  getParentNode: (node: ShadowNode) => parentOf(node)?.instance ?? null,
  // A node counts as connected when the display has a box for it.
  isConnected: (node: ShadowNode) => Boolean(boxOf(node)),
  getBoundingClientRect: rectangle,
  getBorderWidth: () => [0, 0, 0, 0],
  // Drops the position and keeps width and height. With borders of 0, the inner size is that of
  // the whole box.
  getInnerSize: (node: ShadowNode) => rectangle(node).slice(2),
  getScrollSize: (node: ShadowNode) => rectangle(node).slice(2),
  getScrollPosition: scrollOf,
  // The order is parent, top, left, so y comes before x.
  getOffset: (node: ShadowNode) => [null, boxOf(node)?.y ?? 0, boxOf(node)?.x ?? 0],
  getTagName: (node: ShadowNode) => `RN:${node.view.name}`,
  getTextContent: (node: ShadowNode) => textOf(node.view.latest),
};
