import { AudioBufferSink, type InputAudioTrack } from 'mediabunny';
import type { Music } from './videoEdit';

export const MIX = { sampleRate: 48_000, numberOfChannels: 2 };

/**
 * Seconds that are also decoded before and after a stretch, since the first and last samples of a decoder are not
 * exact.
 */
const LEAD = 0.2;
/** Recorders write uneven timestamps. A gap between two packets counts only from this many seconds. */
const GAP = 0.03;

export const decodeMusic = async (content: Blob): Promise<AudioBuffer> =>
  new OfflineAudioContext({ ...MIX, length: 1 }).decodeAudioData(await content.arrayBuffer());

/** The track from `start` to `end` as one buffer; null when it has no sound there. */
async function decodeStretch(track: InputAudioTrack, start: number, end: number) {
  let whole: AudioBuffer | null = null;
  let next = Number.NEGATIVE_INFINITY;
  for await (const { buffer, timestamp } of new AudioBufferSink(track).buffers(start, end)) {
    const { sampleRate, numberOfChannels } = buffer;
    whole ??= new AudioBuffer({
      sampleRate,
      numberOfChannels,
      length: Math.ceil((end - start) * sampleRate),
    });
    const stamped = Math.round((timestamp - start) * sampleRate);
    const at = Math.abs(stamped - next) < GAP * sampleRate ? next : stamped;
    next = at + buffer.length;
    if (at >= whole.length) break;
    for (let channel = 0; channel < Math.min(numberOfChannels, whole.numberOfChannels); channel++)
      whole.copyToChannel(
        buffer.getChannelData(channel).subarray(Math.max(0, -at)),
        channel,
        Math.max(0, at),
      );
  }
  return whole;
}

/** A stretch of the result: where it begins in its clip's file and in the result, and how long it is. */
export interface Stretch {
  fileTime: number;
  time: number;
  length: number;
}

/** The clip's own sound with the music over it. */
export async function mixSound(
  track: InputAudioTrack | null,
  music: Music | undefined,
  { fileTime, time, length }: Stretch,
): Promise<AudioBuffer> {
  // From the rounded ends, so that rounding does not add up over many stretches.
  const samples = Math.round((time + length) * MIX.sampleRate) - Math.round(time * MIX.sampleRate);
  const mix = new OfflineAudioContext({ ...MIX, length: Math.max(1, samples) });
  const own = track && (await decodeStretch(track, fileTime - LEAD, fileTime + length + LEAD));
  if (own) {
    const source = new AudioBufferSourceNode(mix, { buffer: own });
    source.connect(mix.destination);
    source.start(0, LEAD);
  }
  if (music) {
    const source = new AudioBufferSourceNode(mix, { buffer: music.sound, loop: true });
    source.connect(new GainNode(mix, { gain: music.volume / 100 })).connect(mix.destination);
    source.start(0, time % music.sound.duration);
  }
  return mix.startRendering();
}
