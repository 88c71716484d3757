import { fromBase64, toBase64 } from '../../base64';
import type { WritePart } from '../../files/types';
import type { Bridge } from './types';

/** Small enough for one message to or from a web view. */
export const PIECE_BYTES = 2 ** 20;

export type OnProgress = (share: number) => void;

/** Reads a file of the app into the editor's page, piece by piece. */
export async function readFile(bridge: Bridge, file: string, onProgress?: OnProgress): Promise<Blob> {
  const size = await bridge.sizeOf(file);
  // Blobs, since the browser can keep those on disk.
  const pieces: Blob[] = [];
  for (let start = 0; start < size; start += PIECE_BYTES) {
    const piece = await bridge.read(file, start, Math.min(size, start + PIECE_BYTES));
    pieces.push(new Blob([typeof piece === 'string' ? fromBase64(piece) : piece]));
    onProgress?.(start / size);
  }
  return new Blob(pieces);
}

export const writerOf =
  (bridge: Bridge): WritePart =>
  async (position, bytes) => {
    for (let start = 0; start < bytes.length; start += PIECE_BYTES) {
      const piece = bytes.subarray(start, start + PIECE_BYTES);
      await bridge.writeResult(position + start, bridge.isInWebView ? toBase64(piece) : piece);
    }
  };
