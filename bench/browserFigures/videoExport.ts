/*
 * Times the export of an edited video against a plain transcode of the same footage. The
 * preparation draws and encodes a clip, opens it as footage and lays one text over its middle.
 * Both forms then encode that clip again and throw the result away, so the difference is what the
 * editor's export adds.
 */
import { newLabel } from '@/platform/editors/drawing/shapes';
import { styleOf } from '@/platform/editors/drawing/toolStyles';
import { middleOf } from '@/platform/editors/picture/geometry';
import { figure } from '../figure';

const [WIDTH, HEIGHT, SECONDS, RATE] = [1280, 720, 30, 30];

type Library = typeof import('mediabunny');

/** A pan over a wall of coloured bricks. */
async function film({ Output, Mp4OutputFormat, BufferTarget, CanvasSource, QUALITY_HIGH }: Library) {
  const context = new OffscreenCanvas(WIDTH, HEIGHT).getContext('2d')!;
  const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() });
  const frames = new CanvasSource(context.canvas, { codec: 'avc', quality: QUALITY_HIGH });
  output.addVideoTrack(frames);
  await output.start();
  for (let frame = 0; frame < SECONDS * RATE; frame++) {
    // The picture moves 8 pixels to the left, and the loop below paints the freed strip at the
    // right edge.
    context.drawImage(context.canvas, -8, 0);
    for (let y = 0; y < HEIGHT; y += 12) {
      // The colour changes every fourth frame, which makes bricks 32 pixels wide. At frame 8 and y
      // 12 the hue is (84 + 62) % 60 = 26 and the lightness 30 + 24 = 54 %.
      context.fillStyle = `hsl(${(y * 7 + (frame >> 2) * 31) % 60} 50% ${30 + ((y * (frame >> 2)) % 37)}%)`;
      context.fillRect(WIDTH - 8, y, 8, 12);
    }
    await frames.add(frame / RATE, 1 / RATE);
  }
  // The buffer is filled only once the output is finalized.
  await output.finalize();
  return new Blob([output.target.buffer!]);
}

export const videoExport = figure({
  name: 'Export 30 s of video with one text',
  async prepare() {
    const library = await import('mediabunny');
    const { openFootage } = await import('@/platform/VideoEditor/footage');
    const { uneditedVideo } = await import('@/platform/VideoEditor/videoEdit');
    const { exportVideo } = await import('@/platform/VideoEditor/exportVideo');
    const content = await film(library);
    const edit = uneditedVideo(await openFootage(content));
    const label = { ...newLabel(styleOf('text', {}), edit.crop, middleOf(edit.crop)), text: 'Cracked joint' };
    return { library, content, exportVideo, edit: { ...edit, shapes: [label] } };
  },
  work: ({ exportVideo, edit }) =>
    exportVideo(edit, { async write() {}, onProgress() {}, signal: new AbortController().signal }),
  async bare({ library, content }) {
    const { Conversion, Input, BlobSource, MP4, Output, Mp4OutputFormat, NullTarget, QUALITY_HIGH } = library;
    // Without forceTranscode, packets that already have the wanted codec could be copied, and
    // nothing would be encoded.
    const conversion = await Conversion.init({
      input: new Input({ source: new BlobSource(content), formats: [MP4] }),
      output: new Output({ format: new Mp4OutputFormat(), target: new NullTarget() }),
      video: { codec: 'avc', quality: QUALITY_HIGH, forceTranscode: true },
    });
    await conversion.execute();
  },
});
