import { VideoSample } from 'mediabunny';
import { renderShapes } from '../editors/drawing/shapeNodes';
import { isAdjusted } from '../editors/picture/adjustPixels';
import type { Size } from '../editors/picture/geometry';
import { canvasOf, type Frame, paintPicture } from '../editors/picture/paintPicture';
import { type PictureEdit, turnedLeft } from '../editors/picture/pictureEdit';
import { shapeStamper } from './stampShapes';
import type { VideoEdit } from './videoEdit';

const LONG_SIDE = 1920;

/** H.264 needs even sides. */
function encodedSize({ width, height }: Size): Size {
  const scale = Math.min(1, LONG_SIDE / Math.max(width, height));
  const even = (side: number) => Math.max(2, 2 * Math.round((side * scale) / 2));
  return { width: even(width), height: even(height) };
}

const frameOfSample = (sample: VideoSample): Frame => ({
  width: sample.displayWidth,
  height: sample.displayHeight,
  draw: (context, ...box) => sample.draw(context, ...box),
});

/** Whether the edit only draws shapes over a single clip, so that all other pixels stay as they are. */
async function isOnlyMarked({ clips, turns, isMirrored, adjustments, size, crop }: VideoEdit) {
  const { footage } = clips[0]!;
  const isWhole = [footage, crop].every(
    ({ width, height }) => width === size.width && height === size.height,
  );
  if (clips.length > 1 || !isWhole || turns !== 0 || isMirrored || isAdjusted(adjustments)) return false;
  return !(await footage.picture.getFlip());
}

/** Edits decoded frames for the result. A player must turn them by `rotation`. */
export async function frameEditor(edit: VideoEdit) {
  const canStamp = await isOnlyMarked(edit);
  // Phones store an upright video as landscape frames with a rotation. Stamped frames keep both, so the shapes are
  // turned.
  const rotation = canStamp ? await edit.clips[0]!.footage.picture.getRotation() : 0;
  let picture: PictureEdit = edit;
  for (let turned = 0; turned < rotation; turned += 90) picture = turnedLeft(picture);

  const size = encodedSize(picture.crop);
  const shapes = renderShapes(picture.shapes, picture.crop, size);
  const stamp = canStamp ? shapeStamper(shapes) : undefined;
  const context = canvasOf(size).getContext('2d', {
    alpha: false,
    willReadFrequently: isAdjusted(edit.adjustments),
  })!;

  async function edited(sample: VideoSample): Promise<VideoSample> {
    if (stamp) {
      const decoded = sample.toVideoFrame();
      const stamped = await stamp(decoded).finally(() => decoded.close());
      if (stamped) return new VideoSample(stamped);
    }
    paintPicture(context, frameOfSample(sample), picture, picture.crop);
    if (picture.shapes.length > 0) context.drawImage(shapes, 0, 0);
    return new VideoSample(context.canvas, { timestamp: 0 });
  }
  return { rotation, edited };
}
