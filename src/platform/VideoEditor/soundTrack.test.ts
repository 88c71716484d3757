import {
  BufferSource,
  BufferTarget,
  EncodedAudioPacketSource,
  EncodedPacket,
  EncodedPacketSink,
  Input,
  type InputAudioTrack,
  MP4,
  Mp4OutputFormat,
  Output,
} from 'mediabunny';
import { expect, test } from 'vitest';
import { canJoinSound, soundTrackOf } from './soundTrack';
import type { Clip } from './videoEdit';

// Node has no AudioEncoder, like an iPhone before iOS 26.

const RATE = 48_000;
const PACKET = 1024 / RATE;
const STRETCH = 2;

const stereo = {
  codec: 'mp4a.40.2',
  sampleRate: RATE,
  numberOfChannels: 2,
  description: Uint8Array.of(0x11, 0x90),
};
const mono = { ...stereo, numberOfChannels: 1, description: Uint8Array.of(0x11, 0x88) };

async function written(fill: (output: Output) => Promise<void>): Promise<InputAudioTrack> {
  const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() });
  await fill(output);
  await output.finalize();
  const input = new Input({ source: new BufferSource(output.target.buffer!), formats: [MP4] });
  return (await input.getPrimaryAudioTrack())!;
}

/** Ten seconds. Each packet holds its own number. */
const recording = (decoderConfig = stereo) =>
  written(async (output) => {
    const source = new EncodedAudioPacketSource('aac');
    output.addAudioTrack(source);
    await output.start();
    for (let nth = 0; nth * PACKET < 10; nth++) {
      const data = Uint8Array.of(0xff, nth >> 8, nth & 255);
      await source.add(new EncodedPacket(data, 'key', nth * PACKET, PACKET), { decoderConfig });
    }
  });

const clip = (sound: InputAudioTrack | null, start: number, end: number) =>
  ({ footage: { sound }, start, end }) as Clip;

/** The result's packets: when each is heard, and when its sound was recorded; nothing for silence. */
async function saved(clips: Clip[]) {
  const track = await written(async (output) => {
    const sound = (await soundTrackOf({ clips } as never))!;
    output.addAudioTrack(sound.source);
    await output.start();
    let clipTime = 0;
    for (const one of clips) {
      for (let fileTime = one.start; fileTime < one.end; fileTime += STRETCH) {
        const length = Math.min(STRETCH, one.end - fileTime);
        await sound.add(one, { fileTime, time: clipTime + fileTime - one.start, length });
      }
      clipTime += one.end - one.start;
    }
  });
  const packets: { time: number; recorded?: number }[] = [];
  for await (const { timestamp, data } of new EncodedPacketSink(track).packets())
    packets.push({
      time: timestamp,
      recorded: data[0] === 0xff ? (data[1]! * 256 + data[2]!) * PACKET : undefined,
    });
  return packets;
}

test('copied sound stays in step with the picture, without gaps, over a silent clip too', async () => {
  const sound = await recording();
  const packets = await saved([clip(sound, 1.5, 7), clip(null, 0, 3), clip(sound, 0.01, 2.7)]);
  for (const [index, { time, recorded }] of packets.entries()) {
    if (index > 0) expect(time - packets[index - 1]!.time).toBeLessThan(1.5 * PACKET);
    const shift = time < 5.5 ? 1.5 : time < 8.5 - PACKET ? undefined : 0.01 - 8.5;
    if (recorded !== undefined) expect(recorded - time).toBeCloseTo(shift!, 3);
    else expect(shift).toBeUndefined();
  }
  expect(packets.at(-1)!.time).toBeGreaterThan(11.2 - 2 * PACKET);
});

test('clips with different kinds of sound can not be joined where none can be encoded', async () => {
  const clips = [clip(await recording(), 0, 1), clip(await recording(mono), 0, 1)];
  expect(await canJoinSound(clips)).toBe(false);
  await expect(soundTrackOf({ clips } as never)).rejects.toThrow('can not encode');
  expect(await canJoinSound([clips[0]!, clip(null, 0, 1), clips[0]!])).toBe(true);
});
