import { expect, it } from 'vitest';
import { lowestFreeEdge } from './lowestFreeEdge';

const tabs = { top: 754, bottom: 844 };

it.each([
  ['an empty page', [], 844],
  [
    'a floating button over a band over the tabs',
    [{ top: 625, bottom: 677 }, { top: 693, bottom: 754 }, tabs],
    625,
  ],
  ['a button in the middle of a page', [tabs, { top: 500, bottom: 552 }], 754],
  ['a low sheet over the tabs', [tabs, { top: 470, bottom: 844 }], 470],
  [
    'a high sheet with a button at its foot',
    [
      { top: 100, bottom: 844 },
      { top: 768, bottom: 820 },
    ],
    768,
  ],
  [
    'a button scrolled out of the window, and one that is not drawn',
    [
      { top: 900, bottom: 952 },
      { top: 0, bottom: 0 },
    ],
    844,
  ],
])('puts a toast above what stands at the foot: %s', (_, spans, edge) => {
  expect(lowestFreeEdge(spans, 844)).toBe(edge);
});
