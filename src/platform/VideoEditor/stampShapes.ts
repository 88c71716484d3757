/** The shares of red and blue in a pixel's light. Without a named matrix a video counts as BT.709. */
const weightsOf = ({ matrix }: VideoColorSpace) =>
  matrix === 'smpte170m' || matrix === 'bt470bg'
    ? { red: 0.299, blue: 0.114 }
    : { red: 0.2126, blue: 0.0722 };

/** For each byte of a frame that the shapes touch: where it is, how much of it stays, and what is added. */
function blendsOf({ data, width, height }: ImageData, { format, colorSpace }: VideoFrame): Float64Array {
  const weights = weightsOf(colorSpace);
  const [black, lightScale, colorScale] = colorSpace.fullRange ? [0, 1, 1] : [16, 219 / 255, 224 / 255];
  const lightBytes = width * height;
  const blends: number[] = [];
  // Four pixels share one pair of colour bytes.
  for (let block = 0; block < lightBytes / 4; block++) {
    const corner = 2 * (Math.floor(block / (width / 2)) * width + (block % (width / 2)));
    let [cover, blueness, redness] = [0, 0, 0];
    for (let index = 0; index < 4; index++) {
      const pixel = corner + (index >> 1) * width + (index & 1);
      const alpha = data[4 * pixel + 3]! / 255;
      if (alpha === 0) continue;
      const [red, green, blue] = [data[4 * pixel]!, data[4 * pixel + 1]!, data[4 * pixel + 2]!];
      const light = weights.red * red + (1 - weights.red - weights.blue) * green + weights.blue * blue;
      blends.push(pixel, 1 - alpha, alpha * (black + light * lightScale));
      cover += alpha / 4;
      blueness += (alpha / 4) * (128 + (colorScale * (blue - light)) / (2 - 2 * weights.blue));
      redness += (alpha / 4) * (128 + (colorScale * (red - light)) / (2 - 2 * weights.red));
    }
    if (cover === 0) continue;
    const [first, second] = format === 'NV12' ? [2 * block, 2 * block + 1] : [block, lightBytes / 4 + block];
    blends.push(lightBytes + first, 1 - cover, blueness, lightBytes + second, 1 - cover, redness);
  }
  return Float64Array.from(blends);
}

/**
 * Lays `shapes` over decoded frames in their own YUV bytes: four times as fast as the way through a canvas,
 * which converts each frame to RGB and back. Answers undefined for a frame of another size or format.
 */
export function shapeStamper(shapes: HTMLCanvasElement) {
  const { width, height } = shapes;
  const bytes = new Uint8ClampedArray(1.5 * width * height);
  let blends: Float64Array | undefined;
  return async (frame: VideoFrame): Promise<VideoFrame | undefined> => {
    const { format, visibleRect, colorSpace, timestamp } = frame;
    if (format !== 'I420' && format !== 'NV12') return undefined;
    if (visibleRect?.width !== width || visibleRect.height !== height) return undefined;
    blends ??= blendsOf(shapes.getContext('2d')!.getImageData(0, 0, width, height), frame);
    await frame.copyTo(bytes);
    for (let index = 0; index < blends.length; index += 3) {
      const at = blends[index]!;
      bytes[at] = bytes[at]! * blends[index + 1]! + blends[index + 2]!;
    }
    return new VideoFrame(bytes, {
      format,
      codedWidth: width,
      codedHeight: height,
      colorSpace: colorSpace.toJSON(),
      timestamp,
    });
  };
}
