import { storeTemporary } from '../images/browserImages';
import { pictureSize } from './pictureSize';
import type { SignatureImage } from './types';

/** Pixels for each unit of a name's font size, as on a phone's screen. */
const DENSITY = 3;

const contextOf = (width: number, height: number) =>
  new OffscreenCanvas(width, height).getContext('2d') as OffscreenCanvasRenderingContext2D;

const store = async ({ canvas }: OffscreenCanvasRenderingContext2D) =>
  storeTemporary(await canvas.convertToBlob(), 'png');

export const signatureImage: SignatureImage = {
  async drawing({ size, paths, penWidth }) {
    const { width, height } = pictureSize(size);
    const context = contextOf(width, height);
    context.scale(width / size.width, height / size.height);
    Object.assign(context, { lineWidth: penWidth, lineCap: 'round', lineJoin: 'round' });
    for (const path of paths) context.stroke(new Path2D(path));
    return store(context);
  },

  async name({ text, fontFamily, fontSize }) {
    const font = `${fontSize * DENSITY}px "${fontFamily}"`;
    // A canvas does not wait for a font, and would draw in another.
    await document.fonts.load(font, text);
    const ink = Object.assign(contextOf(1, 1), { font }).measureText(text);
    // Parts of the letters reach beyond `ink.width`.
    const margin = (fontSize * DENSITY) / 6;
    const [left, top] = [margin + ink.actualBoundingBoxLeft, margin + ink.actualBoundingBoxAscent];
    const context = contextOf(
      Math.ceil(left + ink.actualBoundingBoxRight + margin),
      Math.ceil(top + ink.actualBoundingBoxDescent + margin),
    );
    context.font = font;
    context.fillText(text, left, top);
    return store(context);
  },
};
