import { useEffect, useRef, useState } from 'react';
import { readFile } from '../editors/bridge/pieces';
import type { Bridge } from '../editors/bridge/types';
import { type Footage, openFootage } from './footage';
import { decodeMusic } from './mixSound';

const MAX_CLIPS_PER_PICK = 20;

/**
 * Functions that add clips, sticker images and music. They give undefined after a cancel, and after a failure that they
 * have reported.
 */
export function useAdditions(bridge: Bridge) {
  const [wait, setWait] = useState<{ text: string; share?: number; cancel(): void }>();
  // Closed only with the editor, since an undo can restore a removed clip or image.
  const opened = useRef<{ close(): void }[]>([]);
  const tracks = useRef(new Map<string, AudioBuffer>());
  useEffect(() => {
    const all = opened.current;
    return () => {
      for (const one of all.splice(0)) one.close();
    };
  }, []);

  async function load<Result>(
    text: string,
    failure: string,
    work: (onProgress: (share: number) => void) => Promise<Result>,
  ): Promise<Result | undefined> {
    const cancelled = new AbortController();
    const cancel = () => {
      cancelled.abort();
      setWait(undefined);
    };
    setWait({ text, cancel });
    const result = await work((share) => cancelled.signal.aborted || setWait({ text, share, cancel })).catch(
      (error) => {
        if (!cancelled.signal.aborted) void bridge.reportFailure(failure, String(error));
        return undefined;
      },
    );
    if (cancelled.signal.aborted) return undefined;
    setWait(undefined);
    return result;
  }

  const pick = (type: 'photo' | 'video', limit: number) =>
    bridge.pick(type, limit).catch((error) => {
      void bridge.reportFailure('Failed to pick file.', String(error));
      return [];
    });

  async function pickFootage() {
    const files = await pick('video', MAX_CLIPS_PER_PICK);
    if (files.length === 0) return undefined;
    return load('Adding videos', 'Failed to pick file.', async (onProgress) => {
      const added: Footage[] = [];
      for (const [index, file] of files.entries()) {
        const footage = await readFile(bridge, file, (share) => onProgress((index + share) / files.length))
          .then(openFootage)
          .catch((error) => bridge.reportFailure('Some file formats are invalid.', String(error)));
        if (footage) added.push(footage);
      }
      opened.current.push(...added);
      return added;
    });
  }

  async function pickImage() {
    const [file] = await pick('photo', 1);
    if (!file) return undefined;
    return load('Adding the image', 'The file format is invalid.', async () => {
      const image = await createImageBitmap(await readFile(bridge, file));
      opened.current.push(image);
      return image;
    });
  }

  const fetchTrack = async (url: string) =>
    tracks.current.get(url) ??
    load(
      'Loading the track',
      'This track could not be loaded. Please check your internet connection.',
      async () => {
        const sound = await decodeMusic(await readFile(bridge, await bridge.download(url)));
        tracks.current.set(url, sound);
        return sound;
      },
    );

  return { wait, pickFootage, pickImage, fetchTrack };
}
