// Hands a view's style to Yoga, the layout engine of React Native.
import Yoga, { type Node } from 'yoga-layout';
import { isModal, isScreen, isScroll, isText, isTextBox, isTopLayer, styleOf, textOf } from './kinds';
import type { Device, Props, ShadowNode } from './types';

/**
 * A percentage stays a string because Yoga works it out itself, against the parent's size.
 */
type Length = number | `${number}%` | undefined;
// Yoga names its setters and constants after the styles: "flex-start" of `alignItems` is ALIGN_FLEX_START.
const yoga = Yoga as unknown as Record<string, number>;
/**
 * Setters are looked up by name at run time, so TypeScript does not notice a wrong name in the
 * tables below: the call fails once a view uses that style.
 */
type Setters = Record<string, (...given: unknown[]) => void>;

/**
 * The empty side stands for all four: it yields `margin`, `padding`, `borderWidth`, `inset` and
 * EDGE_ALL. Yoga prefers the narrower edge, so Left beats Horizontal and Horizontal beats ALL,
 * whatever the order here.
 */
const SIDES = ['', 'Left', 'Right', 'Top', 'Bottom', 'Start', 'End', 'Horizontal', 'Vertical'];
const SIZES = ['flexBasis', 'width', 'height', 'minWidth', 'minHeight', 'maxWidth', 'maxHeight'];
const NUMBERS = ['flex', 'flexGrow', 'flexShrink', 'aspectRatio'];
const GAPS = { gap: 'ALL', rowGap: 'ROW', columnGap: 'COLUMN' };
const WORDS = {
  flexDirection: 'FLEX_DIRECTION',
  justifyContent: 'JUSTIFY',
  alignItems: 'ALIGN',
  alignSelf: 'ALIGN',
  alignContent: 'ALIGN',
  flexWrap: 'WRAP',
  display: 'DISPLAY',
  overflow: 'OVERFLOW',
};

const setterOf = (name: string) => `set${name.charAt(0).toUpperCase()}${name.slice(1)}`;
/**
 * "space-between" becomes SPACE_BETWEEN and "nowrap" NO_WRAP. A missing style becomes UNDEFINED,
 * for which these groups have no constant.
 */
const constantOf = (word: unknown) =>
  String(word).toUpperCase().replace('NOWRAP', 'NO_WRAP').replaceAll('-', '_');
const isLength = (value: unknown) => typeof value === 'number' || typeof value === 'string';
/** Undefined is Yoga's "auto". */
const lengthOf = (value: unknown): Length => {
  if (typeof value === 'string' && value.endsWith('%')) return value as `${number}%`;
  // "12" becomes 12, while "auto" is not a number and becomes undefined.
  return Number.isFinite(Number(value)) ? Number(value) : undefined;
};

function setSides(node: Node, props: Props) {
  for (const side of SIDES) {
    const edge = yoga[`EDGE_${side.toUpperCase() || 'ALL'}`]!;
    const { [`margin${side}`]: margin, [`padding${side}`]: padding, [`border${side}Width`]: border } = props;
    const position = props[side.toLowerCase() || 'inset'];
    // A margin needs the word "auto", since undefined would only leave it unset.
    if (isLength(margin)) node.setMargin(edge, lengthOf(margin) ?? 'auto');
    if (isLength(padding)) node.setPadding(edge, lengthOf(padding));
    if (isLength(border)) node.setBorder(edge, Number(border));
    if (isLength(position)) node.setPosition(edge, lengthOf(position));
  }
}

function setStyle(node: Node, props: Props) {
  const setters = node as unknown as Setters;
  for (const [name, group] of Object.entries(WORDS)) {
    // A missing or unknown word finds no constant, so Yoga's default stays.
    const value = yoga[`${group}_${constantOf(props[name])}`];
    if (value !== undefined) setters[setterOf(name)]!(value);
  }
  for (const name of SIZES) if (isLength(props[name])) setters[setterOf(name)]!(lengthOf(props[name]));
  for (const name of NUMBERS) if (isLength(props[name])) setters[setterOf(name)]!(Number(props[name]));
  for (const [name, gutter] of Object.entries(GAPS))
    if (isLength(props[name])) node.setGap(yoga[`GUTTER_${gutter}`]!, lengthOf(props[name]) as number);
  setSides(node, props);
  if (props.position === 'absolute') node.setPositionType(Yoga.POSITION_TYPE_ABSOLUTE);
}

/** The native safe-area view adds the window's insets to its padding or margin. */
function addInsets(node: Node, props: Props, { insets }: Device['window']) {
  const edges = (props.edges ?? {}) as Record<string, string>;
  const isMargin = props.mode === 'margin';
  const kind = isMargin ? 'margin' : 'padding';
  for (const side of ['Top', 'Right', 'Bottom', 'Left']) {
    // The pattern matches Top and Bottom only. The narrowest style wins: `paddingTop`, then
    // `paddingVertical`, then `padding`.
    const own = props[`${kind}${side}`] ?? props[`${kind}${/[TB]o/.test(side) ? 'Vertical' : 'Horizontal'}`];
    const given = Number(own ?? props[kind] ?? 0);
    const inset = insets[side.toLowerCase() as keyof typeof insets];
    const how = edges[side.toLowerCase()] ?? 'additive';
    // With a padding of 10 and an inset of 47, "off" gives 10, "additive" 57 and "maximum" 47. An
    // unknown word counts as "off".
    const space = { off: given, additive: given + inset, maximum: Math.max(given, inset) }[how] ?? given;
    if (isMargin) node.setMargin(yoga[`EDGE_${side.toUpperCase()}`]!, space);
    else node.setPadding(yoga[`EDGE_${side.toUpperCase()}`]!, space);
  }
}

/**
 * The view's own size comes first, then the first one found below it, depth first.
 */
const fontSizeOf = ({ props, children }: ShadowNode): number | undefined =>
  (props.fontSize as number) ?? children.map(fontSizeOf).find(Boolean);

/** A letter is half as wide as high, roughly. */
function textSize(node: ShadowNode, room: number, mode: number) {
  const size = fontSizeOf(node) ?? 14;
  const lines = textOf(node)
    .split('\n')
    .map((line) => line.length * size * 0.5);
  const longest = Math.max(...lines);
  // Without a limit from Yoga, `room` is no usable number, so the longest line decides.
  const width = mode === Yoga.MEASURE_MODE_UNDEFINED ? longest : Math.min(room, longest);
  // A line of 30 letters at size 10 is 150 wide and takes two rows in a room of 100. An empty line
  // still takes one, and the inner maximum prevents a division by zero.
  const needed = lines.reduce((count, line) => count + Math.max(1, Math.ceil(line / Math.max(width, 1))), 0);
  // A `numberOfLines` of 0 or none means no limit.
  const count = Math.min(needed, Number(node.props.numberOfLines) || Number.POSITIVE_INFINITY);
  return {
    width: mode === Yoga.MEASURE_MODE_EXACTLY ? room : width,
    height: count * (Number(node.props.lineHeight) || size * 1.2),
  };
}

/** One Yoga node for a view and, below it, for its children. `placed` gets them all. */
export function yogaNode(node: ShadowNode, window: Device['window'], placed: Map<ShadowNode, Node>): Node {
  const { view } = node;
  const props = styleOf(node);
  const made = Yoga.Node.create();
  placed.set(node, made);
  setStyle(made, props);
  // This must follow `setStyle`, whose paddings or margins it replaces side by side.
  if (view.name === 'RNCSafeAreaView') addInsets(made, props, window);
  if (isScroll(view)) made.setOverflow(Yoga.OVERFLOW_SCROLL);
  // A modal or top layer covers the window wherever it sits in the tree; a screen fills its
  // parent.
  if (isModal(view) || isScreen(view) || isTopLayer(view)) {
    made.setPositionType(Yoga.POSITION_TYPE_ABSOLUTE);
    if (isModal(view) || isTopLayer(view)) {
      made.setWidth(window.width);
      made.setHeight(window.height);
    } else made.setPosition(Yoga.EDGE_ALL, 0);
  }
  // Yoga allows a measure function only on a node without children. Views inside a text therefore
  // get no node and no entry in `placed`; their words count through `textOf`.
  if (isText(view)) made.setMeasureFunc((room, mode) => textSize(node, room, mode));
  else if (isTextBox(view))
    made.setMeasureFunc((room, mode) => ({
      width: mode === Yoga.MEASURE_MODE_UNDEFINED ? 100 : room,
      height: 20,
    }));
  else for (const [i, child] of node.children.entries()) made.insertChild(yogaNode(child, window, placed), i);
  return made;
}
