import Konva from 'konva';
import { type Box, clamp, type Point, type Size } from '../picture/geometry';
import { selectionHandles } from './selectionHandles';
import { inDrawingOrder, shapeAfter, showShape } from './shapeNodes';
import { drawnShape, type Shape, styled, withShape } from './shapes';
import type { ShapeKind, Style } from './toolStyles';

/** In screen pixels: how far the finger may move during a tap, and how much wider than drawn a line takes touches. */
const TAP_SLOP = 6;
const LINE_REACH = 26;

export type Tool = ShapeKind | 'eraser';

interface Scene {
  room: Size;
  /** `area` is the part of the picture that is shown, `place` its position and scale in `room`. */
  area: Box;
  fit: Point & { scale: number };
  shapes: Shape[];
  /** Without a tool the shapes can't be changed. */
  tool?: Tool;
  selectedId?: number;
}

export interface SurfaceEvents {
  styleOf(kind: ShapeKind): Style;
  onChange(shapes: Shape[], selectedId?: number): void;
  /** `shape` is what lies under the tap. */
  onTap(at: Point, shape?: Shape): void;
}

interface Gesture {
  move(to: Point): void;
  end(isTap: boolean): void;
}

/**
 * Shows the shapes over the picture and turns pointer gestures into new lists of them. A tap selects; a drag
 * moves the selected shape, and anywhere else draws with the tool.
 */
export class DrawingSurface {
  private readonly stage: Konva.Stage;
  private readonly drawing = new Konva.Group();
  private readonly handles = new Konva.Group();
  private readonly shapeOfNode = new Map<Konva.Node, Shape>();
  private readonly events: SurfaceEvents;
  private scene?: Scene;
  private gesture?: AbortController;

  constructor(container: HTMLDivElement, events: SurfaceEvents) {
    this.events = events;
    this.stage = new Konva.Stage({ container });
    this.stage.add(new Konva.Layer().add(this.drawing, this.handles));
    this.stage.on('pointerdown', ({ evt, target }) => this.begin(evt, target));
    this.stage.on('mouseover mouseout', ({ type, target }) => {
      const isMovable = type === 'mouseover' && (target.draggable() || target.getParent()?.draggable());
      container.style.cursor = isMovable ? 'move' : '';
    });
    // Prevents the mouse events after a touch: they would take the focus from a text entry that the tap has opened.
    this.stage.content.addEventListener('touchend', (event) => event.cancelable && event.preventDefault());
  }

  destroy(): void {
    this.gesture?.abort();
    this.stage.destroy();
  }

  show(scene: Scene): void {
    const { room, area, fit, shapes, tool, selectedId } = scene;
    this.scene = scene;
    this.handles.destroyChildren();
    this.drawing.destroyChildren();
    this.shapeOfNode.clear();
    this.stage.size(room);
    this.drawing.position(fit).offset(area).scale({ x: fit.scale, y: fit.scale }).clip(area);

    for (const shape of inDrawingOrder(shapes)) {
      const node = showShape(shape);
      this.drawing.add(node);
      node.listening(tool !== undefined && (shape.kind === 'redact') === (tool === 'redact'));
      if (!node.listening()) continue;
      this.shapeOfNode.set(node, shape);
      const isSelected = shape.id === selectedId;
      for (const part of node.getChildren() as Konva.Shape[]) {
        if (part.hasStroke())
          part.hitStrokeWidth(part.strokeWidth() + LINE_REACH / part.getAbsoluteScale().y);
        // The inside of an outline without a fill takes touches only when the shape is selected.
        if (isSelected) part.fillEnabled(true);
      }
      const onChange = (changed: Shape) => this.events.onChange(withShape(shapes, changed), shape.id);
      node.draggable(isSelected || (shape.kind === tool && (tool === 'text' || tool === 'sticker')));
      node.dragDistance(TAP_SLOP);
      node.on('dragend', () => onChange(this.notLost(shapeAfter(shape, node))));
      if (isSelected) this.handles.add(...selectionHandles(shape, node, onChange));
    }
  }

  private inside({ x, y }: Point): Point {
    const { area } = this.scene!;
    return { x: clamp(x, area.x, area.x + area.width), y: clamp(y, area.y, area.y + area.height) };
  }

  /** Moves a shape that was dragged off the picture back to its edge. */
  private notLost(shape: Shape): Shape {
    if (!('points' in shape)) return { ...shape, ...this.inside(shape) };
    const shifts = shape.points.map((point) => {
      const { x, y } = this.inside(point);
      return { x: x - point.x, y: y - point.y };
    });
    const least = shifts.reduce((a, b) => (Math.hypot(a.x, a.y) <= Math.hypot(b.x, b.y) ? a : b));
    return { ...shape, points: shape.points.map(({ x, y }) => ({ x: x + least.x, y: y + least.y })) };
  }

  private inPicture(onScreen: Point): Point {
    return this.inside(this.drawing.getAbsoluteTransform().copy().invert().point(onScreen));
  }

  private shapeOf(part: Konva.Node | null): Shape | undefined {
    return this.shapeOfNode.get(part?.getParent() as Konva.Node);
  }

  private begin(down: PointerEvent, target: Konva.Node): void {
    const tool = this.scene?.tool;
    if (!tool || !down.isPrimary || down.button !== 0 || this.handles.isAncestorOf(target)) return;
    const corner = this.stage.content.getBoundingClientRect();
    const onScreen = (event: PointerEvent) => ({ x: event.clientX - corner.x, y: event.clientY - corner.y });
    const start = onScreen(down);
    const tap = () => this.events.onTap(this.inPicture(start), this.shapeOf(target));

    let gesture: Gesture;
    if (tool === 'eraser') gesture = this.erase(start);
    else if (tool === 'text' || tool === 'sticker' || target.getParent()?.draggable())
      gesture = { move() {}, end: (isTap) => isTap && tap() };
    else gesture = this.draw(tool, start, tap);

    this.gesture?.abort();
    const listening = new AbortController();
    this.gesture = listening;
    let isTap = true;
    const follow = (event: PointerEvent) => {
      if (event.pointerId !== down.pointerId) return;
      const to = onScreen(event);
      if (event.type === 'pointermove') {
        isTap &&= Math.hypot(to.x - start.x, to.y - start.y) < TAP_SLOP;
        if (!isTap) gesture.move(to);
        return;
      }
      listening.abort();
      gesture.end(isTap && event.type === 'pointerup');
    };
    for (const type of ['pointermove', 'pointerup', 'pointercancel'] as const)
      window.addEventListener(type, follow, { signal: listening.signal });
  }

  private draw(kind: Exclude<ShapeKind, 'text' | 'sticker'>, start: Point, tap: () => void): Gesture {
    const base = styled(this.events.styleOf(kind), this.scene!.area);
    const path = [this.inPicture(start)];
    const node = new Konva.Group({ listening: false });
    return {
      move: (to) => {
        path.push(this.inPicture(to));
        this.handles.destroyChildren();
        this.drawing.add(showShape(drawnShape(kind, base, path), node));
      },
      end: (isTap) => {
        if (isTap) return tap();
        const [first] = path as [Point];
        // A drag outside the picture gives the same point of its edge again and again, so there is nothing to draw.
        if (path.every(({ x, y }) => x === first.x && y === first.y)) return this.show(this.scene!);
        const shape = drawnShape(kind, base, path);
        if (!('points' in shape) && shape.width * shape.height === 0) return this.show(this.scene!);
        // A pen line is not selected: the next stroke may well begin on it.
        this.events.onChange([...this.scene!.shapes, shape], kind === 'sharpie' ? undefined : shape.id);
      },
    };
  }

  private erase(start: Point): Gesture {
    const erased = new Set<Shape>();
    let last = start;
    const move = (to: Point) => {
      const steps = Math.max(1, Math.ceil(Math.hypot(to.x - last.x, to.y - last.y) / TAP_SLOP));
      for (let step = 1; step <= steps; step++) {
        const share = step / steps;
        const part = this.stage.getIntersection({
          x: last.x + (to.x - last.x) * share,
          y: last.y + (to.y - last.y) * share,
        });
        const shape = this.shapeOf(part);
        if (!shape) continue;
        erased.add(shape);
        part?.getParent()?.hide();
      }
      last = to;
    };
    move(start);
    return {
      move,
      end: () =>
        erased.size > 0 && this.events.onChange(this.scene!.shapes.filter((shape) => !erased.has(shape))),
    };
  }
}
