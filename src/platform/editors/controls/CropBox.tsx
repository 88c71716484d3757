import { useState } from 'react';
import type { Box, Point } from '../picture/geometry';
import { draggedCrop, type Grip, type PictureEdit } from '../picture/pictureEdit';
import { Button } from './buttons';
import { followArrowKey, followDrag } from './followDrag';

/** In screen pixels. */
const LEAST_SIDE = 48;
const KEY_STEP = 8;

const GRIPS: [name: string, grip: Grip, cursor: string][] = [
  ['top edge', { x: 0, y: -1 }, 'ns'],
  ['left edge', { x: -1, y: 0 }, 'ew'],
  ['right edge', { x: 1, y: 0 }, 'ew'],
  ['bottom edge', { x: 0, y: 1 }, 'ns'],
  ['top left corner', { x: -1, y: -1 }, 'nwse'],
  ['top right corner', { x: 1, y: -1 }, 'nesw'],
  ['bottom left corner', { x: -1, y: 1 }, 'nesw'],
  ['bottom right corner', { x: 1, y: 1 }, 'nwse'],
];

interface CropBoxProps {
  picture: PictureEdit;
  /** Where the whole picture lies on the screen. */
  fit: Box & { scale: number };
  onCrop(crop: Box): void;
}

export function CropBox({ picture, fit, onCrop }: CropBoxProps) {
  const [dragged, setDragged] = useState<Box>();
  const { scale } = fit;
  const crop = dragged ?? picture.crop;
  const box = {
    left: crop.x * scale,
    top: crop.y * scale,
    width: crop.width * scale,
    height: crop.height * scale,
  };

  const handlersOf = (grip: Grip): Parameters<typeof Button>[0] => {
    const after = ({ x, y }: Point) =>
      draggedCrop(picture.crop, picture.size, grip, { x: x / scale, y: y / scale }, LEAST_SIDE / scale);
    const finish = (by: Point) => {
      setDragged(undefined);
      onCrop(after(by));
    };
    return {
      onPointerDown: (event) => followDrag(event, (by) => setDragged(after(by)), finish),
      onKeyDown: (event) => followArrowKey(event, ({ x, y }) => finish({ x: x * KEY_STEP, y: y * KEY_STEP })),
    };
  };

  return (
    <>
      <div className="ed-shade" style={{ left: fit.x, top: fit.y, width: fit.width, height: fit.height }}>
        <div style={box} />
      </div>
      <div className="ed-crop" style={{ ...box, left: fit.x + box.left, top: fit.y + box.top }}>
        <Button className="ed-grid" aria-label="Cropped area" {...handlersOf({ x: 0, y: 0 })} />
        {GRIPS.map(([name, grip, cursor]) => (
          <Button
            key={name}
            className="ed-grip"
            aria-label={`Crop: ${name}`}
            style={{ left: `${50 + grip.x * 50}%`, top: `${50 + grip.y * 50}%`, cursor: `${cursor}-resize` }}
            {...handlersOf(grip)}
          />
        ))}
      </div>
    </>
  );
}
