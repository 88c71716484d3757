/*
 * Checks the pure rules behind the lists with tables of cases: searching, toggling a selection,
 * placing the panel and darkening a colour. No component is rendered, so each case only compares a
 * returned value.
 */
import { expect, test } from 'vitest';
import { darkenHexColor } from './colors';
import { filterRows, placePanel, toggleItem } from './listRules';

/**
 * The room without a name must count as an empty label; were it turned into the text "undefined",
 * that search would find it.
 */
const rooms = [
  { name: 'Roof Covering Material' },
  { name: 'Café', floor: 'Ground floor' },
  { floor: 'Attic' },
];
const fields = { labelField: 'name', valueField: 'name' } as const;

test.each([
  ['covering mat', [0]],
  ['CAFE', [1]],
  ['undefined', []],
  ['', [0, 1, 2]],
])('the search "%s" finds rows %j', (text, found) => {
  expect(filterRows(rooms, text, fields)).toEqual(found.map((index) => rooms[index]));
});

// A full selection ignores a new value but still lets go of a chosen one, so removal has to be
// tested before the limit.
test.each([
  { selection: [3], value: 1, max: undefined, after: [3, 1] },
  { selection: [3], value: 1, max: 0, after: [3, 1] },
  { selection: [3, 1], value: 3, max: 2, after: [1] },
  { selection: [3, 1], value: 2, max: 2, after: [3, 1] },
  { selection: [3, 1], value: 2, max: 1, after: [2] },
  { selection: [3], value: 3, max: 1, after: [] },
])('a press on $value in $selection, at most $max, gives $after', ({ selection, value, max, after }) => {
  expect(toggleItem(selection, value, max)).toEqual(after);
});

const phone = {
  window: { width: 400, height: 800 },
  insetTop: 20,
  keyboardHeight: 0,
  isTablet: false,
  roomWanted: 310,
  maxHeight: 340,
} as const;
/**
 * The panel's top edge below the field is y + 43 + 2.
 */
const fieldAt = (y: number) => ({ x: 16, y, width: 368, height: 43 });

// At y 450 the panel would start at 495 and leave 305 below. That is less than 310, so it opens
// above, with bottom 800 - 448 = 352. When 300 is enough it stays below, cut to 792 - 495 = 297.
// With the keyboard up the floor is 492, so a panel of 340 moves up to 152.
test.each([
  { y: 100, more: {}, frame: { top: 145, maxHeight: 340 } },
  { y: 450, more: {}, frame: { bottom: 352, maxHeight: 340 } },
  { y: 450, more: { roomWanted: 300 }, frame: { top: 495, maxHeight: 297 } },
  { y: 400, more: { keyboardHeight: 300 }, frame: { top: 152, maxHeight: 340 } },
  { y: 700, more: { keyboardHeight: 300 }, frame: { bottom: 308, maxHeight: 340 } },
  { y: 100, more: { window: { width: 800, height: 400 } }, frame: { top: 20, left: 200, width: 400 } },
] as const)('a field at $y with $more opens its panel at $frame', ({ y, more, frame }) => {
  expect(placePanel({ ...phone, field: fieldAt(y), ...more }).frame).toMatchObject(frame);
});

// 20 percent takes 51 from each channel: E3 is 227, which gives 176, or b0. "#ABC" is read as 0,
// 10 and 188, so it ends at 0, 0 and 137.
test('a darker colour', () => {
  expect(['#E30303', '#FFFFFF', '#ABC', 'red'].map((color) => darkenHexColor(color, 20))).toEqual([
    '#b00000',
    '#cccccc',
    '#000089',
    '#000000',
  ]);
});
