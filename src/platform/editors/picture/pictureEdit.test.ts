import { expect, test } from 'vitest';
import { drawnShape, newLabel, styled } from '../drawing/shapes';
import { styleOf } from '../drawing/toolStyles';
import {
  draggedCrop,
  flippedHorizontally,
  flippedVertically,
  type Grip,
  type PictureEdit,
  turnedLeft,
  turnedRight,
  uneditedPicture,
  untransformed,
} from './pictureEdit';

const whole = uneditedPicture({ width: 400, height: 300 });
const crop = { x: 10, y: 20, width: 100, height: 50 };
const corner = { x: 0, y: 0 };
const marked: PictureEdit = {
  ...whole,
  crop,
  shapes: [
    drawnShape('arrow', styled({}, crop), [corner, { x: 30, y: 40 }]),
    newLabel({}, crop, { x: 50, y: 60 }),
  ],
};

test('after any three turns and flips the marks lie where the picture is, and a reset brings them back', () => {
  const steps = [turnedLeft, turnedRight, flippedHorizontally, flippedVertically];
  for (const first of steps)
    for (const second of steps)
      for (const third of steps) {
        const edit = third(second(first(marked)));
        // Where the source's top left corner is painted: clockwise round the corners, then mirrored.
        const isRight = [false, true, true, false][edit.turns] !== edit.isMirrored;
        const painted = { x: isRight ? edit.size.width : 0, y: edit.turns >= 2 ? edit.size.height : 0 };
        expect(edit.shapes[0]).toMatchObject({ points: [painted, {}] });
        expect(untransformed(edit)).toMatchObject({ ...whole, shapes: [marked.shapes[0], { x: 50, y: 60 }] });
      }
});

test('a flipped text stays upright', () => {
  for (const flip of [flippedHorizontally, flippedVertically])
    expect(flip(marked).shapes[1]).toMatchObject({ rotation: expect.closeTo(0) });
});

test.each<[Grip, number, number, number[]]>([
  [{ x: 0, y: 0 }, 999, -999, [300, 0, 100, 50]],
  [{ x: -1, y: -1 }, -999, 999, [0, 50, 110, 20]],
  [{ x: 1, y: 0 }, 10.4, 99, [10, 20, 110, 50]],
  [{ x: 1, y: 1 }, -999, 999, [10, 20, 20, 280]],
])('a crop dragged at %o by %d, %d stays whole and inside', (grip, x, y, expected) => {
  expect(Object.values(draggedCrop(crop, whole.size, grip, { x, y }, 20))).toEqual(expected);
});

test('a remembered style counts only where the tool has the property and it holds a text', () => {
  const remembered = {
    lineEnd: '',
    strokeWidth: '2%',
    backgroundColor: '#000',
    strokeColor: [1, 0, 0] as never,
  };
  expect(styleOf('arrow', { arrow: remembered })).toEqual({ ...styleOf('arrow', {}), strokeWidth: '2%' });
});
