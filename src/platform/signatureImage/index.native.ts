import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import type { RefObject } from 'react';
import { captureRef } from 'react-native-view-shot';
import { files } from '../files';
import { fileAt } from '../files/phoneFiles';
import { pictureSize } from './pictureSize';
import type { SignatureImage } from './types';

/** The view is drawn by itself, so it comes upright and at full size however the views around it are transformed. */
async function capture(view: RefObject<unknown>) {
  const file = await captureRef(view as Parameters<typeof captureRef>[0], { format: 'png' });
  // A bare path on iOS, an address on Android.
  return fileAt(file).uri;
}

export const signatureImage: SignatureImage = {
  async drawing({ view, size }) {
    const shot = await capture(view);
    const context = ImageManipulator.manipulate(shot);
    const held: { release(): void }[] = [context];
    try {
      const fitted = await context.resize(pictureSize(size)).renderAsync();
      held.push(fitted);
      return (await fitted.saveAsync({ format: SaveFormat.PNG })).uri;
    } finally {
      for (const one of held) one.release();
      // The shot lies in the system's temporary folder: one that stays there must not cost the signature.
      await files.remove(shot).catch(() => {});
    }
  },
  name: ({ view }) => capture(view),
};
