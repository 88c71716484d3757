import { expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { getMapCamera, putNextFirst } from './mapCamera';

const pin = (lat: number, long: number) => ({ lat, long });
const area = { width: 500, height: 700 };

it.each([
  ['a town', [pin(40, -75), pin(40.1, -74.8)], 10],
  ['a region', [pin(40, -75), pin(41, -73)], 7],
  ['one address twice', [pin(40, -75), pin(40, -75)], 15],
  ['one address', [pin(40, -75)], 16],
  ['an entry without a place beside one with', [pin(0, 0), pin(40, -75)], 16],
])('fits %s', (_, pins, zoom) => {
  expect(getMapCamera(pins, area, 16).zoom).toBe(zoom);
});

it('stands over the middle of the pins', () => {
  const { center } = getMapCamera([pin(40, -75), pin(40.1, -74.8), pin(0, 0)], area, 16);
  expect(center.map((value) => value.toFixed(4))).toEqual(['-74.9001', '40.0500']);
  expect(getMapCamera([], area, 16).center).toEqual([-74.2598633, 40.6976701]);
});

it('keeps each pin out of what lies over the map', () => {
  const three = [pin(40, -75), pin(40.01, -75), pin(40.1, -75)];
  expect(getMapCamera(three, area, 16).zoom).toBe(11);
  expect(getMapCamera(three, area, 16, { width: 500, height: 200 }).zoom).toBe(9);
});

it('still has a place while the map has no size', () => {
  expect(getMapCamera([pin(40, -75), pin(41, -73)], { width: 80, height: 0 }, 16).zoom).toBe(7);
});

it('begins with the first appointment that has not ended', () => {
  const ends = (time: string) => ({ endTime: dayjs(`2026-03-02 ${time}`) });
  const [ended, next, later] = [ends('09:00'), ends('12:00'), ends('11:00')];
  expect(putNextFirst([ended, next, later], dayjs('2026-03-02 10:00'))).toEqual([next, ended, later]);
  expect(putNextFirst([ended, later], dayjs('2026-03-02 17:00'))).toEqual([ended, later]);
});
