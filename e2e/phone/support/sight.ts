// What the user sees, and what a finger would touch.

import { insideWindow, isModal, isScroll, isText, isTopLayer, styleOf, textOf } from './kinds';
import { ancestorsOf } from './layout';
import { isCovered } from './pages';
import type { Screen } from './screen';
import { scrollTo } from './scrolling';
import type { Box, Point, Props, ShadowNode, View } from './types';

const middleOf = ({ pageX, pageY, width, height }: Box): Point => ({
  x: pageX + width / 2,
  y: pageY + height / 2,
});
const contains = ({ pageX, pageY, width, height }: Box, { x, y }: Point) =>
  x >= pageX && x < pageX + width && y >= pageY && y < pageY + height;

const ICONS = /[\uE000-\uF8FF\u{F0000}-\u{FFFFF}]/gu;
export const wordsOf = (node: ShadowNode): string => {
  const { accessibilityLabel, placeholder } = node.props;
  const words = accessibilityLabel ?? (isText(node.view) ? textOf(node) : placeholder);
  return String(words ?? '')
    .replace(ICONS, '')
    .trim();
};

/** The part of the window that neither the keyboard nor a bar of the system covers. */
function freeArea({ device: { system, window }, keyboard }: Screen): Box {
  const { top, right, bottom, left } = window.insets;
  // An iPhone's home indicator takes no touches.
  const barTop = window.height - (system === 'android' ? bottom : 0);
  const height = Math.min(barTop, keyboard.top()) - top;
  return { x: 0, y: 0, pageX: left, pageY: top, width: window.width - left - right, height };
}

/** Of a stack of screens only the last is seen; of the tabs, the active one. */
function isBehind(screen: Screen, view: View) {
  const { activityState, display } = view.latest.props;
  return isCovered(screen, view) || activityState === 0 || display === 'none';
}

// React Native makes no native view of one that neither shows nor does anything, so touches pass through it.
const MAKES_VIEW =
  /^(backgroundColor|border\w*(Color|Width)|opacity|transform|nativeID|testID|accessible|accessibilityLabel|accessibilityRole|collapsable|zIndex|overflow|shadow\w*|elevation|filter|on(Touch|Pointer|Click|StartShould|MoveShould|Responder)\w*)$/;
const isNativeView = ({ view, props }: ShadowNode) =>
  view.name !== 'RCTView' || Object.keys(props).some((name) => MAKES_VIEW.test(name));

const zIndexOf = ({ props }: ShadowNode) => Number(props.zIndex ?? 0);
const fromTheTop = (nodes: ShadowNode[]) =>
  [...nodes].reverse().toSorted((a, b) => zIndexOf(b) - zIndexOf(a));
const clips = (view: View, { overflow }: Props) => isScroll(view) || overflow === 'hidden';

/** The topmost view of that part of the tree at a point. */
function viewAt(screen: Screen, node: ShadowNode, point: Point): View | undefined {
  const { view, children } = node;
  const props = styleOf(node);
  const box = screen.layout.boxes.get(view);
  if (!box || props.pointerEvents === 'none' || isBehind(screen, view)) return undefined;
  const isInside = contains(box, point);
  if (clips(view, props) && !isInside) return undefined;
  if (props.pointerEvents !== 'box-only')
    for (const child of fromTheTop(children)) {
      const found = isModal(child.view) || isTopLayer(child.view) ? undefined : viewAt(screen, child, point);
      if (found) return found;
    }
  return isInside && props.pointerEvents !== 'box-none' && isNativeView(node) ? view : undefined;
}

/** What a finger touches: the layers above all, then the newest modal, and the page only when none is open. */
export function touchedAt(screen: Screen, point: Point): View | undefined {
  const layers = [...screen.layout.boxes.keys()].filter(isTopLayer).toSorted((a, b) => b.tag - a.tag);
  for (const layer of layers)
    for (const child of fromTheTop(layer.latest.children)) {
      const found = viewAt(screen, child, point);
      if (found) return found;
    }
  const modal = screen.modals.open().at(-1);
  if (modal) return viewAt(screen, modal.latest, point);
  for (const nodes of screen.native().roots.values())
    for (const node of fromTheTop(nodes)) {
      const found = viewAt(screen, node, point);
      if (found) return found;
    }
  return undefined;
}

/** Whether a view lies in the window, or can be scrolled there. */
function canShow(screen: Screen, view: View): boolean {
  const { pageX, pageY, width, height } = screen.layout.boxes.get(view)!;
  const { window } = screen.device;
  if (pageX < window.width && pageX + width > 0 && pageY < window.height && pageY + height > 0) return true;
  const scroll = ancestorsOf(screen.layout, view).find(isScroll);
  return scroll !== undefined && canShow(screen, scroll);
}

const isOpaque = ({ backgroundColor }: Props) => Number(backgroundColor) >>> 24 === 255;

/** What a sheet in a layer covers of the page and of the layers that were opened before. */
function coveredByLayers({ layout }: Screen) {
  const layerOf = (view: View) => [view, ...ancestorsOf(layout, view)].find(isTopLayer)?.tag ?? 0;
  const covers = [...layout.boxes]
    .filter(([view]) => isOpaque(view.latest.props))
    .map(([view, box]) => ({ box, layer: layerOf(view) }))
    .filter(({ layer }) => layer > 0);
  return (view: View, box: Box) =>
    covers.some((cover) => cover.layer > layerOf(view) && contains(cover.box, middleOf(box)));
}

/** All that is drawn in front, in reading order. */
export function inSight(screen: Screen): ShadowNode[] {
  const { layout, modals } = screen;
  const modal = modals.open().at(-1);
  const isCoveredAt = coveredByLayers(screen);
  return [...layout.boxes]
    .filter(([view, box]) => {
      if (box.width <= 0 || box.height <= 0 || !canShow(screen, view) || isCoveredAt(view, box)) return false;
      const around = [view, ...ancestorsOf(layout, view)];
      const isInFront = !modal || around.includes(modal) || around.some(isTopLayer);
      if (!isInFront || around.some(modals.isRefused)) return false;
      return !insideWindow(around).some((each) => isBehind(screen, each));
    })
    .map(([view]) => view.latest);
}

/** What has words, in the newest layer that has any, or else on the page. */
export function inFront(screen: Screen): ShadowNode[] {
  const nodes = inSight(screen).filter(wordsOf);
  const layerOf = ({ view }: ShadowNode) => ancestorsOf(screen.layout, view).find(isTopLayer)?.tag ?? 0;
  const newest = Math.max(...nodes.map(layerOf));
  return nodes.filter((node) => layerOf(node) === newest);
}

/** Scrolls what lies around a view until it stands in the middle of what the user sees, as far as that goes. */
function scrollIntoView(screen: Screen, view: View) {
  const free = freeArea(screen);
  for (const scroll of ancestorsOf(screen.layout, view).filter(isScroll)) {
    if (scroll.latest.props.scrollEnabled === false) continue;
    const box = screen.layout.boxes.get(scroll)!;
    const top = Math.max(box.pageY, free.pageY);
    const bottom = Math.min(box.pageY + box.height, free.pageY + free.height);
    const at = middleOf(screen.layout.boxes.get(view)!);
    const { x, y } = screen.scrollOf(scroll);
    const isSideways = scroll.name.includes('Horizontal') || scroll.latest.props.horizontal;
    if (isSideways) scrollTo(screen, scroll, { x: x + at.x - middleOf(box).x, y });
    else scrollTo(screen, scroll, { x, y: y + at.y - (top + bottom) / 2 });
  }
}

export type Reached = { touched: View; at: Point } | { why: string };

/** What a finger on the middle of a view touches, unless that is another view or a bar of the system. */
function touch(screen: Screen, view: View): Reached {
  const box = screen.layout.boxes.get(view);
  if (!box) return { why: 'is gone' };
  const at = middleOf(box);
  const free = freeArea(screen);
  const isCut = isText(view) && box.pageY + box.height > free.pageY + free.height + 1;
  if (!contains(free, at) || isCut)
    return {
      why: `lies outside or under the keyboard or a system bar (${Math.round(at.x)}, ${Math.round(at.y)})`,
    };
  const touched = touchedAt(screen, at);
  if (!touched) return { why: 'takes no touches' };
  const around = [touched, ...ancestorsOf(screen.layout, touched)];
  const isOwn = around.includes(view) || ancestorsOf(screen.layout, view).includes(touched);
  return isOwn ? { touched, at } : { why: `lies under "${wordsOf(touched.latest) || touched.name}"` };
}

/** The same; a view that can't be touched where it is gets scrolled into view first. */
export async function reach(screen: Screen, view: View): Promise<Reached> {
  const now = touch(screen, view);
  if ('touched' in now || !screen.layout.boxes.has(view)) return now;
  scrollIntoView(screen, view);
  // React Native takes a touch right after a scroll for the end of the scroll.
  await screen.rested();
  return touch(screen, view);
}
