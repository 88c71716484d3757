import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import type { RefObject } from 'react';
import { captureRef } from 'react-native-view-shot';
import { files } from '../files';
import { fileAt } from '../files/phoneFiles';
import { pictureSize } from './pictureSize';
import type { SignatureImage } from './types';

/**
 * Draws only this view, so the picture is upright and in full size even if the views around it are rotated or scaled.
 */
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
      // A failure is ignored: the system empties its temporary folder, and the signature must not be lost for it.
      await files.remove(shot).catch(() => {});
    }
  },
  name: ({ view }) => capture(view),
};
