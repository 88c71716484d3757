import {
  Mp4OutputFormat,
  Output,
  QUALITY_HIGH,
  StreamTarget,
  type StreamTargetChunk,
  type VideoSample,
  VideoSampleSink,
  VideoSampleSource,
} from 'mediabunny';
import { PIECE_BYTES } from '../editors/bridge/pieces';
import type { ExportJob } from '../editors/bridge/useSaving';
import { frameEditor } from './frameEditor';
import { soundTrackOf } from './soundTrack';
import { type Clip, lengthOf, type VideoEdit } from './videoEdit';

/** Sound is added in stretches of this many seconds, so a long video needs no more memory than a short one. */
const STRETCH = 10;
/** Frames closer than this, as a cut can leave them, are one frame. */
const SHORTEST_FRAME = 0.002;

/**
 * The frames that fill a clip without a gap, each with its time in the file. A frame lasts until the next one begins,
 * since the durations in a recording are not reliable. Each frame is closed when the next one is requested.
 */
async function* framesOf({ footage, start, end }: Clip) {
  let shown: VideoSample | undefined;
  let next: VideoSample | undefined;
  let since = start;
  try {
    for await (next of new VideoSampleSink(footage.picture).samples(start, end)) {
      if (shown && next.timestamp - since >= SHORTEST_FRAME) {
        yield { sample: shown, since, until: next.timestamp };
        since = next.timestamp;
      }
      shown?.close();
      shown = next;
    }
    if (!shown) throw new Error('A clip has no frames');
    if (end - since >= SHORTEST_FRAME) yield { sample: shown, since, until: end };
  } finally {
    shown?.close();
    next?.close();
  }
}

export async function exportVideo(edit: VideoEdit, { write, signal, onProgress }: ExportJob): Promise<void> {
  onProgress(0);
  const { rotation, edited } = await frameEditor(edit);
  const total = lengthOf(edit.clips);
  const file = new WritableStream<StreamTargetChunk>({
    write: ({ position, data }) => write(position, data),
  });
  const output = new Output({
    format: new Mp4OutputFormat(),
    target: new StreamTarget(file, { chunked: true, chunkSize: PIECE_BYTES }),
  });
  const frames = new VideoSampleSource({ codec: 'avc', quality: QUALITY_HIGH });
  const sound = await soundTrackOf(edit);
  output.addVideoTrack(frames, { rotation });
  if (sound) output.addAudioTrack(sound.source);

  try {
    await output.start();
    for (const [index, clip] of edit.clips.entries()) {
      const clipTime = lengthOf(edit.clips.slice(0, index));
      const inResult = (fileTime: number) => clipTime + (fileTime - clip.start);
      let fileTime = clip.start;
      for await (const { sample, since, until } of framesOf(clip)) {
        if (signal.aborted) throw new Error('The export was cancelled');
        for (; sound && fileTime < until; fileTime += STRETCH) {
          const stretch = {
            fileTime,
            time: inResult(fileTime),
            length: Math.min(STRETCH, clip.end - fileTime),
          };
          await sound.add(clip, stretch);
        }
        const frame = await edited(sample);
        frame.setTimestamp(inResult(since));
        frame.setDuration(until - since);
        await frames.add(frame).finally(() => frame.close());
        onProgress(inResult(until) / total);
      }
    }
    await output.finalize();
  } catch (error) {
    await output.cancel().catch(() => {});
    throw error;
  }
}
