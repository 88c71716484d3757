import {
  AudioBufferSource,
  type AudioSource,
  EncodedAudioPacketSource,
  EncodedPacket,
  EncodedPacketSink,
  getFirstEncodableAudioCodec,
  type InputAudioTrack,
  QUALITY_HIGH,
} from 'mediabunny';
import { MIX, mixSound, type Stretch } from './mixSound';
import type { Clip, VideoEdit } from './videoEdit';

/** The sound of the result. */
interface SoundTrack {
  source: AudioSource;
  /** One stretch after the other. */
  add(clip: Clip, stretch: Stretch): Promise<void>;
}

const encodableCodec = () => getFirstEncodableAudioCodec(['aac', 'opus'], MIX);

/** Whether this device can put music into a video. iPhones can from iOS 26 on. */
export const canMixSound = async () => Boolean(await encodableCodec());

const soundsOf = (clips: Clip[]) => clips.flatMap(({ footage }) => footage.sound ?? []);

const formatOf = async (sound: InputAudioTrack) => JSON.stringify(await sound.getDecoderConfig());

const areAlike = async (sounds: InputAudioTrack[]) =>
  new Set(await Promise.all(sounds.map(formatOf))).size === 1;

/** Whether these clips can be saved as one video without losing a sound. */
export async function canJoinSound(clips: Clip[]): Promise<boolean> {
  const sounds = soundsOf(clips);
  return sounds.length === 0 || (await canMixSound()) || areAlike(sounds);
}

/** One packet of silence in AAC, by the number of channels. */
const SILENCE: Record<number, number[] | undefined> = {
  1: [0x00, 0xc8, 0x00, 0x80, 0x23, 0x80],
  2: [0x21, 0x00, 0x49, 0x90, 0x02, 0x19, 0x00, 0x23, 0x80],
};

/** Copies the packets without decoding them: fast, without a loss, and possible on every device. */
async function copiedTrack(sound: InputAudioTrack): Promise<SoundTrack> {
  const source = new EncodedAudioPacketSource((await sound.getCodec())!);
  const decoderConfig = (await sound.getDecoderConfig())!;
  const { codec, sampleRate, numberOfChannels } = decoderConfig;
  const silence = codec === 'mp4a.40.2' ? SILENCE[numberOfChannels] : undefined;
  const silenceLength = 1024 / sampleRate;
  let end = Number.NEGATIVE_INFINITY;

  /** Fills a gap with silence. Players would skip it, and play the rest too early. */
  async function fillUntil(time: number) {
    if (!silence) return;
    for (let at = Math.max(0, end); time - at >= silenceLength; at = end) {
      end = at + silenceLength;
      await source.add(new EncodedPacket(Uint8Array.from(silence), 'key', at, silenceLength), {
        decoderConfig,
      });
    }
  }

  return {
    source,
    async add({ footage, start }, { fileTime, time, length }) {
      if (!footage.sound) return fillUntil(time + length);
      const packets = new EncodedPacketSink(footage.sound);
      const first = (await packets.getPacket(fileTime)) ?? (await packets.getFirstPacket());
      if (!first) return;
      for await (const packet of packets.packets(first)) {
        if (packet.timestamp >= fileTime + length) break;
        const timestamp = packet.timestamp - fileTime + time;
        // A packet that begins before the stretch was added with the one before. At the start of a clip it is added
        // when it overlaps the packet before it by less than half.
        const isTaken = fileTime > start || timestamp < end - packet.duration / 2;
        if (packet.timestamp < fileTime && isTaken) continue;
        await fillUntil(timestamp);
        await source.add(packet.clone({ timestamp }), { decoderConfig });
        end = timestamp + packet.duration;
      }
    },
  };
}

/** Undefined for a video without sound. Throws when the device can't save the sound, instead of leaving it out. */
export async function soundTrackOf({ clips, music }: VideoEdit): Promise<SoundTrack | undefined> {
  const sounds = soundsOf(clips);
  const [first] = sounds;
  if (!music && !first) return undefined;
  const codec = await encodableCodec();
  if (first && !music) {
    // Mixing also fills the gaps between clips. AAC plays everywhere, so other sound becomes AAC where it can.
    const isBestCopied = clips.length === 1 && ['aac', codec].includes(await first.getCodec());
    if (isBestCopied || (!codec && (await areAlike(sounds)))) return copiedTrack(first);
  }
  if (!codec) throw new Error('This device can not encode sound');
  const source = new AudioBufferSource({ codec, quality: QUALITY_HIGH });
  return {
    source,
    add: async ({ footage }, stretch) => source.add(await mixSound(footage.sound, music, stretch)),
  };
}
