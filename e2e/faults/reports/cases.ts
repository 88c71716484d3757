import type { Case } from '../cases';

/** Runs that have found a fault, with the steps that it took. */
export const CASES: Case[] = [
  {
    name: 'a tick came back on the Inspection Details that a removed template had replaced',
    seed: 44,
    steps: [
      { who: 'A', does: 'renames a line', luck: 800960, after: 99 },
      { who: 'B', does: 'adds a photo', luck: 515062, after: 3 },
      { who: 'time', does: 'starts the next cycle', luck: 991657, after: 3 },
      { who: 'B', does: 'reorders templates', luck: 191792, after: 3 },
      { who: 'A', does: 'fills in a form', luck: 7663, after: 99 },
      { who: 'A', does: 'adds a photo to the library', luck: 377793, after: 0 },
      { who: 'B', does: 'opens', luck: 255595, after: 99 },
      { who: 'colleague', does: 'writes a comment', luck: 56533, after: 99 },
      { who: 'A', does: 'adds an option', luck: 188672, after: 99 },
      { who: 'A', does: 'ticks', luck: 238480, after: 'saving' },
      { who: 'A', does: 'removes a template', luck: 459973, after: 99 },
    ],
  },
];
