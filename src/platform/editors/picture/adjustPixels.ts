import type { Adjustments } from './pictureEdit';

/**
 * Clarity compares each pixel with a small copy of the picture. Its size is fixed, so a preview looks like the export.
 */
const SURROUNDINGS_SIDE = 96;

export const isAdjusted = (adjustments: Adjustments) => Object.values(adjustments).some(Boolean);

const lightOf = (red: number, green: number, blue: number) => 0.299 * red + 0.587 * green + 0.114 * blue;

let scratch: CanvasRenderingContext2D | undefined;

/** The brightness around each pixel, interpolated row by row from a small copy. */
function surroundingsOf(canvas: HTMLCanvasElement): (y: number) => Float32Array {
  const scale = SURROUNDINGS_SIDE / Math.max(canvas.width, canvas.height);
  const [width, height] = [Math.ceil(canvas.width * scale), Math.ceil(canvas.height * scale)];
  scratch ??= document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
  Object.assign(scratch.canvas, { width, height });
  scratch.imageSmoothingQuality = 'high';
  scratch.drawImage(canvas, 0, 0, width, height);
  const { data } = scratch.getImageData(0, 0, width, height);
  const light = (x: number, y: number) => {
    const at = 4 * (Math.min(y, height - 1) * width + Math.min(x, width - 1));
    return lightOf(data[at]!, data[at + 1]!, data[at + 2]!);
  };
  const small = new Float32Array(width + 1);
  const row = new Float32Array(canvas.width);
  return (y) => {
    const down = Math.max(0, ((y + 0.5) * height) / canvas.height - 0.5);
    const top = Math.floor(down);
    for (let x = 0; x <= width; x++)
      small[x] = light(x, top) + (light(x, top + 1) - light(x, top)) * (down - top);
    for (let x = 0; x < row.length; x++) {
      const across = Math.max(0, ((x + 0.5) * width) / row.length - 0.5);
      const left = Math.floor(across);
      row[x] = small[left]! + (small[left + 1]! - small[left]!) * (across - left);
    }
    return row;
  };
}

/** Pixel by pixel, since a canvas on iOS has no `filter`. */
export function adjustPixels(context: CanvasRenderingContext2D, adjustments: Adjustments): void {
  if (!isAdjusted(adjustments)) return;
  const { width, height } = context.canvas;
  // A curve, not an offset: a dark crawl space gets lighter and black stays black.
  const gamma = 2 ** (-adjustments.brightness / 80);
  const contrast = 2 ** (adjustments.contrast / 100);
  const tones = Uint8ClampedArray.from(
    { length: 256 },
    (_, tone) => (255 * (tone / 255) ** gamma - 128) * contrast + 128,
  );
  const saturation = 1 + adjustments.saturation / 100;
  const clarity = adjustments.clarity / 125;
  const surroundings = clarity ? surroundingsOf(context.canvas) : undefined;

  const image = context.getImageData(0, 0, width, height);
  const { data } = image;
  for (let y = 0, at = 0; y < height; y++) {
    const around = surroundings?.(y);
    for (let x = 0; x < width; x++, at += 4) {
      const detail = around ? clarity * (lightOf(data[at]!, data[at + 1]!, data[at + 2]!) - around[x]!) : 0;
      const red = tones[data[at]!]!;
      const green = tones[data[at + 1]!]!;
      const blue = tones[data[at + 2]!]!;
      const base = lightOf(red, green, blue) * (1 - saturation) + detail;
      data[at] = base + red * saturation;
      data[at + 1] = base + green * saturation;
      data[at + 2] = base + blue * saturation;
    }
  }
  context.putImageData(image, 0, 0);
}
