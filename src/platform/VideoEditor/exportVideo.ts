import {
  AudioBufferSource,
  CanvasSource,
  getFirstEncodableAudioCodec,
  Mp4OutputFormat,
  Output,
  QUALITY_HIGH,
  StreamTarget,
  type StreamTargetChunk,
  type VideoSample,
  VideoSampleSink,
} from 'mediabunny';
import { PIECE_BYTES } from '../editors/bridge/pieces';
import type { ExportJob } from '../editors/bridge/useSaving';
import { renderShapes } from '../editors/drawing/shapeNodes';
import { isAdjusted } from '../editors/picture/adjustPixels';
import type { Size } from '../editors/picture/geometry';
import { canvasOf, type Frame, paintPicture } from '../editors/picture/paintPicture';
import { MIX, mixSound } from './mixSound';
import { lengthOf, type VideoEdit } from './videoEdit';

const LONG_SIDE = 1920;
/** Sound is mixed in stretches of this many seconds, so a long video needs no more memory than a short one. */
const STRETCH = 10;
/** Frames closer than this, as a cut can leave them, are one frame. */
const SHORTEST_FRAME = 0.002;

/** H.264 needs even sides. */
function encodedSize({ width, height }: Size): Size {
  const scale = Math.min(1, LONG_SIDE / Math.max(width, height));
  const even = (side: number) => Math.max(2, 2 * Math.round((side * scale) / 2));
  return { width: even(width), height: even(height) };
}

const frameOfSample = (sample: VideoSample): Frame => ({
  width: sample.displayWidth,
  height: sample.displayHeight,
  draw: (context, ...box) => sample.draw(context, ...box),
});

/** Undefined for a silent video. Throws rather than leave out a sound that is there. */
async function soundSourceOf({ clips, music }: VideoEdit) {
  if (!music && clips.every(({ footage }) => !footage.sound)) return undefined;
  const codec = await getFirstEncodableAudioCodec(['aac', 'opus'], MIX);
  if (!codec) throw new Error('This device can not encode sound');
  return new AudioBufferSource({ codec, quality: QUALITY_HIGH });
}

export async function exportVideo(edit: VideoEdit, { write, signal, onProgress }: ExportJob): Promise<void> {
  onProgress(0);
  const size = encodedSize(edit.crop);
  const context = canvasOf(size).getContext('2d', {
    alpha: false,
    willReadFrequently: isAdjusted(edit.adjustments),
  })!;
  const shapes = edit.shapes.length > 0 ? renderShapes(edit.shapes, edit.crop, size) : undefined;
  const total = lengthOf(edit.clips);

  const file = new WritableStream<StreamTargetChunk>({
    write: ({ position, data }) => write(position, data),
  });
  const output = new Output({
    format: new Mp4OutputFormat(),
    target: new StreamTarget(file, { chunked: true, chunkSize: PIECE_BYTES }),
  });
  const frames = new CanvasSource(context.canvas, { codec: 'avc', quality: QUALITY_HIGH });
  const sound = await soundSourceOf(edit);
  output.addVideoTrack(frames);
  if (sound) output.addAudioTrack(sound);

  try {
    await output.start();
    let clipTime = 0;
    for (const { footage, start, end } of edit.clips) {
      let mixedUntil = start;
      const mixUpTo = async (fileTime: number) => {
        while (sound && mixedUntil < Math.min(end, fileTime)) {
          const length = Math.min(STRETCH, end - mixedUntil);
          const stretch = { fileTime: mixedUntil, time: clipTime + mixedUntil - start, length };
          await sound.add(await mixSound(footage.sound, edit.music, stretch));
          mixedUntil += STRETCH;
        }
      };
      // A frame is written once the next one is known: recordings do not say truly how long each one shows.
      let shownSince: number | undefined;
      const showUntil = async (fileTime: number) => {
        if (shownSince === undefined) shownSince = start;
        else if (fileTime - shownSince >= SHORTEST_FRAME) {
          await frames.add(clipTime + shownSince - start, fileTime - shownSince);
          shownSince = fileTime;
        }
      };

      for await (const sample of new VideoSampleSink(footage.picture).samples(start, end)) {
        try {
          if (signal.aborted) throw new Error('The export was cancelled');
          await mixUpTo(sample.timestamp);
          await showUntil(sample.timestamp);
          paintPicture(context, frameOfSample(sample), edit, edit.crop);
          if (shapes) context.drawImage(shapes, 0, 0);
          onProgress((clipTime + Math.max(0, sample.timestamp - start)) / total);
        } finally {
          sample.close();
        }
      }
      if (shownSince === undefined) throw new Error('A clip has no frames');
      await showUntil(end);
      await mixUpTo(end);
      clipTime += end - start;
    }
    await output.finalize();
  } catch (error) {
    await output.cancel().catch(() => {});
    throw error;
  }
}
