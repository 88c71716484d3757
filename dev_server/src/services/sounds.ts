/** The four tunes that the video editor offers, made when they are asked for. */
import type { Service } from '../contract.ts';
import { notFound, uploadedInRanges } from './answers.ts';

/** Notes are half tones above middle C. */
const tunes = new Map([
  ['morning', { seconds: 0.4, notes: [0, 4, 7, 12, 9, 7, 4, 7, 5, 9, 12, 9, 7, 4, 2, 0] }],
  ['stroll', { seconds: 0.5, notes: [-5, 2, -1, 2, -3, 4, 0, 4, -1, 2, 7, 2, 0, -3, -1, -5] }],
  ['workshop', { seconds: 0.25, notes: [2, 2, 9, 2, 7, 6, 4, 6, 2, 2, 11, 9, 7, 4, 9, 2] }],
  ['evening', { seconds: 0.7, notes: [9, 4, 0, 4, 5, 2, -3, 2, 4, 0, -1, -3] }],
]);
const rate = 22_050;

/** A WAV file: one channel, 16 bits. */
function wav({ seconds, notes }: { seconds: number; notes: number[] }): Uint8Array {
  const each = Math.round(seconds * rate);
  const size = notes.length * each * 2;
  const file = Buffer.alloc(44 + size);
  file.write('RIFF....WAVEfmt ');
  file.writeUInt32LE(36 + size, 4);
  // The format block: its length, PCM with one channel, samples and bytes a second, 2 bytes and 16 bits a sample.
  for (const [index, word] of [16, 1 | (1 << 16), rate, rate * 2, 2 | (16 << 16)].entries()) {
    file.writeUInt32LE(word, 16 + index * 4);
  }
  file.write('data', 36);
  file.writeUInt32LE(size, 40);
  for (const [index, note] of notes.entries()) {
    const step = (2 * Math.PI * 261.63 * 2 ** (note / 12)) / rate;
    for (let at = 0; at < each; at++) {
      const loudness = Math.min(1, at / 200) * (1 - at / each) ** 2;
      const wave = Math.sin(step * at) + 0.3 * Math.sin(2 * step * at);
      file.writeInt16LE(Math.round(9000 * loudness * wave), 44 + (index * each + at) * 2);
    }
  }
  return file;
}

export const sounds: Service = {
  name: 'sounds',
  handle: (request, path) => {
    const tune = tunes.get(/^\/(\w+)\.wav$/.exec(path)?.[1] ?? '');
    return tune
      ? uploadedInRanges(request, { name: path.slice(1), type: 'audio/wav', content: wav(tune) })
      : notFound();
  },
};
