import { renderShapes } from '../editors/drawing/shapeNodes';
import { canvasOf, type Frame, frameOf, paintPicture } from '../editors/picture/paintPicture';
import type { PictureEdit } from '../editors/picture/pictureEdit';
import type { WritePart } from '../files/types';

const JPEG_QUALITY = 0.92;

export interface Photo {
  /** A PNG stays one: as a JPEG its transparent parts would turn black. */
  format: 'png' | 'jpeg';
  currentFrame(): Frame;
  close(): void;
}

export async function openPhoto(content: Blob): Promise<Photo> {
  const bitmap = await createImageBitmap(content);
  const frame = frameOf(bitmap, bitmap);
  const isPng = (await content.slice(1, 4).text()) === 'PNG';
  return { format: isPng ? 'png' : 'jpeg', currentFrame: () => frame, close: () => bitmap.close() };
}

export async function exportPhoto(photo: Photo, edit: PictureEdit, write: WritePart): Promise<void> {
  const canvas = canvasOf(edit.crop);
  const context = canvas.getContext('2d')!;
  paintPicture(context, photo.currentFrame(), edit, edit.crop);
  context.drawImage(renderShapes(edit.shapes, edit.crop, edit.crop), 0, 0);
  const content = await new Promise<Blob | null>((resolve) =>
    canvas.toBlob(resolve, `image/${photo.format}`, JPEG_QUALITY),
  );
  if (!content) throw new Error('The picture is too large for a canvas');
  await write(0, new Uint8Array(await content.arrayBuffer()));
}
