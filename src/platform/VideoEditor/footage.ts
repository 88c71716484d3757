import {
  BlobSource,
  CanvasSink,
  Input,
  type InputAudioTrack,
  type InputVideoTrack,
  MATROSKA,
  MP4,
  QTFF,
  WEBM,
} from 'mediabunny';
import type { Size } from '../editors/picture/geometry';

const STILLS = 8;
const STILL_HEIGHT = 112;

/** A video file that clips are cut from. The size is as it is shown, upright. */
export interface Footage extends Size {
  /** In seconds. */
  duration: number;
  picture: InputVideoTrack;
  sound: InputAudioTrack | null;
  /** Plays the preview. */
  element: HTMLVideoElement;
  /** Small pictures at even distances, as addresses. None where the video can't be decoded. */
  stills: Promise<string[]>;
  close(): void;
}

async function takeStills(picture: InputVideoTrack, duration: number): Promise<string[]> {
  const times = Array.from({ length: STILLS }, (_, index) => ((index + 0.5) * duration) / STILLS);
  const stills: string[] = [];
  for await (const still of new CanvasSink(picture, { height: STILL_HEIGHT }).canvasesAtTimestamps(times))
    if (still) stills.push((still.canvas as HTMLCanvasElement).toDataURL('image/jpeg'));
  return stills;
}

/** Rejects for a file that is no video. */
export async function openFootage(content: Blob): Promise<Footage> {
  const input = new Input({ source: new BlobSource(content), formats: [MP4, QTFF, WEBM, MATROSKA] });
  const picture = await input.getPrimaryVideoTrack();
  if (!picture) throw new Error('The file has no picture');
  // Not the element's duration, which is infinite for a recorded WebM.
  const duration = await picture.computeDuration();
  const element = Object.assign(document.createElement('video'), { playsInline: true, preload: 'auto' });
  element.src = URL.createObjectURL(content.slice(0, content.size, (await input.getFormat()).mimeType));
  // Without it an iPhone loads no picture before the video plays.
  element.load();
  const close = () => {
    URL.revokeObjectURL(element.src);
    element.removeAttribute('src');
    element.load();
    input.dispose();
  };
  await new Promise((resolve, reject) => {
    element.onloadedmetadata = resolve;
    element.onerror = () => reject(new Error(`The video does not play: ${element.error?.message}`));
  }).catch((error) => {
    close();
    throw error;
  });

  return {
    width: await picture.getDisplayWidth(),
    height: await picture.getDisplayHeight(),
    duration,
    picture,
    sound: await input.getPrimaryAudioTrack(),
    element,
    stills: takeStills(picture, duration).catch(() => []),
    close,
  };
}
