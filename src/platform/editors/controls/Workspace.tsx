import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import type { Off } from '../../types';
import { DrawingSurface, type SurfaceEvents } from '../drawing/DrawingSurface';
import type { Drawing } from '../drawing/useDrawing';
import { type Box, fitted, type Size, wholeOf } from '../picture/geometry';
import { type Frame, paintPicture } from '../picture/paintPicture';
import type { PictureEdit } from '../picture/pictureEdit';
import { CropBox } from './CropBox';

/** Room for the handles, so that a drag does not start one of the system's gestures at the screen's edge. */
const MARGIN = { drawing: 12, cropping: 28 };
const MAX_PIXEL_RATIO = 2;

interface FrameSource {
  currentFrame(): Frame | undefined;
  onFrame?(listener: () => void): Off;
}

interface WorkspaceProps {
  source: FrameSource;
  picture: PictureEdit;
  drawing: Drawing;
  /** When given, the whole picture is shown, with the crop's box over it. */
  onCrop?(crop: Box): void;
}

/** The edited picture, the drawing over it, and the crop's box over both. */
export function Workspace({ source, picture, drawing, onCrop }: WorkspaceProps) {
  const roomElement = useRef<HTMLDivElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const stageElement = useRef<HTMLDivElement>(null);
  const surface = useRef<DrawingSurface>(undefined);
  const [room, setRoom] = useState<Size>();
  const { size, crop, turns, isMirrored, adjustments } = picture;
  const { shapes, tool } = drawing;
  const selectedId = drawing.selected?.id;
  const isCropping = onCrop !== undefined;

  // Memoised, since a new layout redraws the shapes, which ends a drag.
  const layout = useMemo(() => {
    if (!room) return undefined;
    const area = isCropping ? wholeOf(size) : crop;
    const fit = fitted(area, room, isCropping ? MARGIN.cropping : MARGIN.drawing);
    return fit.scale > 0 ? { room, area, fit } : undefined;
  }, [room, isCropping, size, crop]);

  const events = useEffectEvent((): SurfaceEvents => drawing.events);
  useEffect(() => {
    const element = roomElement.current!;
    const observer = new ResizeObserver(() =>
      setRoom({ width: element.clientWidth, height: element.clientHeight }),
    );
    observer.observe(element);
    const created = new DrawingSurface(stageElement.current!, {
      styleOf: (kind) => events().styleOf(kind),
      onChange: (...change) => events().onChange(...change),
      onTap: (...tap) => events().onTap(...tap),
    });
    surface.current = created;
    return () => {
      observer.disconnect();
      created.destroy();
    };
  }, []);

  useEffect(() => {
    if (layout) surface.current?.show({ ...layout, shapes, tool, selectedId });
  }, [layout, shapes, tool, selectedId]);

  useEffect(() => {
    if (!layout || !canvas.current) return;
    const ratio = Math.min(devicePixelRatio, MAX_PIXEL_RATIO);
    const [width, height] = [Math.ceil(layout.fit.width * ratio), Math.ceil(layout.fit.height * ratio)];
    if (canvas.current.width !== width || canvas.current.height !== height)
      Object.assign(canvas.current, { width, height });
    const context = canvas.current.getContext('2d')!;
    context.imageSmoothingQuality = 'medium';
    const paint = () => {
      const frame = source.currentFrame();
      if (frame) paintPicture(context, frame, { size, turns, isMirrored, adjustments }, layout.area);
    };
    paint();
    return source.onFrame?.(paint);
  }, [source, layout, size, turns, isMirrored, adjustments]);

  const fit = layout?.fit;
  return (
    <div
      ref={roomElement}
      className="ed-room"
      style={{ cursor: tool && tool !== 'sticker' ? 'crosshair' : undefined }}
    >
      <canvas
        ref={canvas}
        role="img"
        aria-label="Edited picture"
        hidden={!fit}
        style={fit && { left: fit.x, top: fit.y, width: fit.width, height: fit.height }}
      />
      <div ref={stageElement} />
      {fit && onCrop && <CropBox picture={picture} fit={fit} onCrop={onCrop} />}
    </div>
  );
}
