import { adjustPixels } from './adjustPixels';
import { type Box, fitted, type Size } from './geometry';
import type { PictureEdit } from './pictureEdit';

/** A photo, or one frame of a video. */
export interface Frame extends Size {
  draw(context: CanvasRenderingContext2D, x: number, y: number, width: number, height: number): void;
}

export const frameOf = (image: CanvasImageSource, { width, height }: Size): Frame => ({
  width,
  height,
  draw: (context, ...box) => context.drawImage(image, ...box),
});

export const canvasOf = ({ width, height }: Size): HTMLCanvasElement =>
  Object.assign(document.createElement('canvas'), { width, height });

/** Fills the canvas with `area` of the edited picture, without its shapes. Previews and exports share it. */
export function paintPicture(
  context: CanvasRenderingContext2D,
  frame: Frame,
  { size, turns, isMirrored, adjustments }: Omit<PictureEdit, 'shapes' | 'crop'>,
  area: Box,
): void {
  const { width, height } = context.canvas;
  const source = turns % 2 ? { width: size.height, height: size.width } : size;
  const fit = fitted(frame, source);
  context.clearRect(0, 0, width, height);
  // A clip of another shape stands between black bars.
  if (frame.width !== source.width || frame.height !== source.height) context.fillRect(0, 0, width, height);
  context.save();
  context.scale(width / area.width, height / area.height);
  context.translate(size.width / 2 - area.x, size.height / 2 - area.y);
  if (isMirrored) context.scale(-1, 1);
  context.rotate((turns * Math.PI) / 2);
  frame.draw(context, -fit.width / 2, -fit.height / 2, fit.width, fit.height);
  context.restore();
  adjustPixels(context, adjustments);
}
