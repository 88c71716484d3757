import { clamp } from '../editors/picture/geometry';
import { type PictureEdit, uneditedPicture } from '../editors/picture/pictureEdit';
import type { Footage } from './footage';

/** Times are in seconds. */
const SHORTEST_CLIP = 0.5;

/** The part of a file that is kept. */
export interface Clip {
  id: number;
  footage: Footage;
  start: number;
  end: number;
}

/** Mixed with the clips' own sound, and repeated until the video ends. */
export interface Music {
  url: string;
  sound: AudioBuffer;
  /** From 0 to 100. */
  volume: number;
}

/** The picture keeps the shape of the video that was opened. */
export interface VideoEdit extends PictureEdit {
  clips: Clip[];
  music?: Music;
}

let lastId = 0;

export const wholeClip = (footage: Footage): Clip => ({
  id: ++lastId,
  footage,
  start: 0,
  end: footage.duration,
});

export const uneditedVideo = (footage: Footage): VideoEdit => ({
  ...uneditedPicture(footage),
  clips: [wholeClip(footage)],
});

export const lengthOf = (clips: Clip[]) => clips.reduce((sum, { start, end }) => sum + end - start, 0);

/** The clip that plays at `time` of the whole video, and the time in its file. */
export function clipAt(clips: Clip[], time: number): [clip: Clip, fileTime: number] {
  let left = time;
  for (const clip of clips.slice(0, -1)) {
    if (left < clip.end - clip.start) return [clip, clip.start + left];
    left -= clip.end - clip.start;
  }
  const last = clips.at(-1)!;
  return [last, Math.min(last.end, last.start + left)];
}

/** The clip with one of its ends at `time`, to a tenth of a second. */
export function trimmed(clip: Clip, edge: 'start' | 'end', time: number): Clip {
  const at = Math.round(time * 10) / 10;
  const shortest = Math.min(SHORTEST_CLIP, clip.end - clip.start);
  return edge === 'start'
    ? { ...clip, start: clamp(at, 0, clip.end - shortest) }
    : { ...clip, end: clamp(at, clip.start + shortest, clip.footage.duration) };
}

/** "1:05.2" */
export function clockOf(seconds: number): string {
  const tenths = Math.round(seconds * 10);
  return `${Math.floor(tenths / 600)}:${((tenths % 600) / 10).toFixed(1).padStart(4, '0')}`;
}
