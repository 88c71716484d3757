import Konva from 'konva';
import { ACCENT } from '../controls/styleSheet';
import { shapeAfter, showShape } from './shapeNodes';
import type { Shape, Stroke } from './shapes';

const HANDLE = { size: 16, reach: 22, fill: 'white', stroke: ACCENT, strokeWidth: 2 };
const LEAST_SIDE = 12;
const CORNERS = ['top-left', 'top-right', 'bottom-left', 'bottom-right'];

function arrowHandles(arrow: Stroke, node: Konva.Group, onChange: (shape: Shape) => void): Konva.Circle[] {
  const onScreen = (index: number) => node.getAbsoluteTransform().point(arrow.points[index]!);
  return arrow.points.map((_, index) => {
    const { size, reach, ...look } = HANDLE;
    const handle = new Konva.Circle({ ...look, ...onScreen(index), radius: size / 2, hitStrokeWidth: reach });
    const dragged = (): Stroke => {
      const point = node.getAbsoluteTransform().copy().invert().point(handle.position());
      return { ...arrow, points: arrow.points.map((other, at) => (at === index ? point : other)) };
    };
    handle.on('dragmove', () => showShape(dragged(), node));
    handle.on('dragend', () => onChange(dragged()));
    node.on('dragmove', () => handle.position(onScreen(index)));
    return handle.draggable(true);
  });
}

function boxHandles(shape: Shape, node: Konva.Group, onChange: (shape: Shape) => void): Konva.Transformer {
  const keepRatio = shape.kind === 'text' || shape.kind === 'sticker';
  let current = shape;
  // Redrawn at each step, since scaling would stretch the width of its line.
  if (!keepRatio)
    node.on('transform', () => {
      current = shapeAfter(current, node);
      showShape(current, node);
    });
  node.on('transformend', () => onChange(shapeAfter(current, node)));
  return new Konva.Transformer({
    nodes: [node],
    keepRatio,
    enabledAnchors: CORNERS,
    flipEnabled: false,
    ignoreStroke: true,
    padding: keepRatio ? 8 : 0,
    rotateEnabled: shape.kind !== 'sharpie',
    rotateAnchorOffset: 32,
    rotationSnaps: [0, 90, 180, 270],
    borderStroke: ACCENT,
    anchorSize: HANDLE.size,
    anchorCornerRadius: HANDLE.size / 2,
    anchorStroke: HANDLE.stroke,
    anchorStrokeWidth: HANDLE.strokeWidth,
    anchorStyleFunc: (anchor) => anchor.hitStrokeWidth(HANDLE.reach),
    boundBoxFunc: (before, after) =>
      after.width < Math.min(LEAST_SIDE, before.width) || after.height < Math.min(LEAST_SIDE, before.height)
        ? before
        : after,
  });
}

/** The handles that resize and turn the selected shape, in screen pixels. `onChange` is called after each drag. */
export const selectionHandles = (shape: Shape, node: Konva.Group, onChange: (shape: Shape) => void) =>
  shape.kind === 'arrow' ? arrowHandles(shape, node, onChange) : [boxHandles(shape, node, onChange)];
