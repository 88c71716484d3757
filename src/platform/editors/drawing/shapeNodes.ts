import Konva from 'konva';
import { type Box, clamp, type Point, type Size } from '../picture/geometry';
import { type Label, type Shape, STICKERS, type Sticker, type Stroke } from './shapes';
import { percentOf } from './toolStyles';

const flat = (points: Point[]) => points.flatMap(({ x, y }) => [x, y]);
const centred = ({ width, height }: Size) => ({ x: -width / 2, y: -height / 2, width, height });

const strokeOf = ({ style, unit }: Shape) =>
  ({
    stroke: style.strokeColor,
    strokeWidth: percentOf(style.strokeWidth) * unit,
    lineCap: 'round',
    lineJoin: 'round',
    fill: style.backgroundColor,
    fillEnabled: Boolean(style.backgroundColor),
  }) as const;

/** The mark at `tip` of a line that comes from `tail`. */
function lineMark(arrow: Stroke, mark: string | undefined, tail: Point, tip: Point): Konva.Shape[] {
  const stroke = strokeOf(arrow);
  const length = Math.min(
    2.5 * (stroke.strokeWidth + arrow.unit),
    Math.hypot(tip.x - tail.x, tip.y - tail.y) / 2,
  );
  const rotation = (Math.atan2(tip.y - tail.y, tip.x - tail.x) * 180) / Math.PI;
  const common = { ...stroke, ...tip, rotation, fill: stroke.stroke, fillEnabled: true };
  if (mark === 'circle') return [new Konva.Circle({ ...common, radius: length / 3 })];
  if (mark !== 'arrow' && mark !== 'arrow-solid') return [];
  const points = [-length, -length * 0.6, 0, 0, -length, length * 0.6];
  return [new Konva.Line({ ...common, points, closed: mark === 'arrow-solid' })];
}

function textNode({ text, style, unit, width }: Label): Konva.Text {
  const node = new Konva.Text({
    text,
    fill: style.color,
    fontSize: percentOf(style.fontSize) * unit,
    fontFamily: style.fontFamily,
    fontStyle: `${style.fontStyle} ${style.fontWeight}`,
    lineHeight: percentOf(style.lineHeight) / 100,
    align: 'center',
  });
  if (node.width() > width) node.width(width);
  return node.position(centred(node.size()));
}

function stickerNode(sticker: Sticker): Konva.Shape {
  const { image, width, height, style } = sticker;
  const side = sticker.isMirrored ? -1 : 1;
  if (typeof image !== 'string')
    return new Konva.Image({ image, width, height, offsetX: width / 2, offsetY: height / 2, scaleX: side });
  return new Konva.Path({
    data: STICKERS[image],
    stroke: style.color,
    strokeWidth: 4,
    lineJoin: 'round',
    offset: { x: 50, y: 50 },
    scale: { x: (side * width) / 100, y: height / 100 },
  });
}

function partsOf(shape: Shape): Konva.Shape[] {
  switch (shape.kind) {
    case 'sharpie':
      return [new Konva.Line({ ...strokeOf(shape), points: flat(shape.points), tension: 0.3 })];
    case 'arrow': {
      const [start, end] = shape.points as [Point, Point];
      return [
        new Konva.Line({ ...strokeOf(shape), points: flat(shape.points) }),
        ...lineMark(shape, shape.style.lineStart, end, start),
        ...lineMark(shape, shape.style.lineEnd, start, end),
      ];
    }
    case 'rectangle':
      return [new Konva.Rect({ ...strokeOf(shape), ...centred(shape) })];
    case 'ellipse':
      return [new Konva.Ellipse({ ...strokeOf(shape), radiusX: shape.width / 2, radiusY: shape.height / 2 })];
    case 'redact':
      // Solid black, since a blurred or pixelated door code can be reconstructed.
      return [new Konva.Rect({ ...centred(shape), fill: 'black' })];
    case 'text':
      return [textNode(shape)];
    case 'sticker':
      return [stickerNode(shape)];
  }
}

/** Makes `node` show `shape`, in the picture's pixels. */
export function showShape(shape: Shape, node = new Konva.Group()): Konva.Group {
  const { x, y, rotation } = 'points' in shape ? { x: 0, y: 0, rotation: 0 } : shape;
  node.destroyChildren();
  node.setAttrs({ x, y, rotation, scaleX: 1, scaleY: 1, skewX: 0, skewY: 0 });
  return node.add(...partsOf(shape));
}

/** The shape with the position, size and rotation that its node has after a drag. */
export function shapeAfter(shape: Shape, node: Konva.Group): Shape {
  if ('points' in shape)
    return { ...shape, points: shape.points.map((point) => node.getTransform().point(point)) };
  const [across, down] = [Math.abs(node.scaleX()), Math.abs(node.scaleY())];
  return {
    ...shape,
    ...node.position(),
    rotation: node.rotation(),
    width: shape.width * across,
    height: shape.height * down,
    unit: shape.kind === 'text' ? shape.unit * across : shape.unit,
  };
}

/** Moves a text that reaches over an edge of `area` back in. */
export function keptInside(label: Label, area: Box): Label {
  const { width, height } = showShape(label).getClientRect();
  const within = (at: number, length: number, start: number, room: number) =>
    length > room ? start + room / 2 : clamp(at, start + length / 2, start + room - length / 2);
  return {
    ...label,
    x: within(label.x, width, area.x, area.width),
    y: within(label.y, height, area.y, area.height),
  };
}

/** Redactions belong to the picture: marks lie over them. */
export const inDrawingOrder = (shapes: Shape[]): Shape[] => [
  ...shapes.filter(({ kind }) => kind === 'redact'),
  ...shapes.filter(({ kind }) => kind !== 'redact'),
];

/** The shapes within `area` on a transparent canvas of exactly `size`. */
export function renderShapes(shapes: Shape[], area: Box, { width, height }: Size): HTMLCanvasElement {
  const scale = { x: width / area.width, y: height / area.height };
  const all = new Konva.Group({ scale, offset: { x: area.x, y: area.y } });
  for (const shape of inDrawingOrder(shapes)) all.add(showShape(shape));
  return all.toCanvas({ x: 0, y: 0, width, height, pixelRatio: 1 });
}
