import type { Step } from './stage';

export interface Case {
  /** What went wrong once. */
  name: string;
  seed: number;
  steps: Step[];
}

const TURNS = 'finds or loses the connection';

/** Runs that have found a fault, with the steps that it took. */
export const CASES: Case[] = [
  {
    name: "a waiting order lost its services to the office's numbers",
    seed: 19,
    steps: [
      { who: 'A', does: TURNS, luck: 474969, after: 2 },
      { who: 'A', does: 'edits', luck: 918189, after: 'saving' },
      { who: 'office', does: 'books', luck: 309863, after: 'saving' },
      { who: 'A', does: 'books', luck: 377180, after: 99 },
    ],
  },
  {
    name: 'an order inherited the fees of a deleted one',
    seed: 150,
    steps: [
      { who: 'A', does: TURNS, luck: 317011, after: 5 },
      { who: 'A', does: 'deletes', luck: 188350, after: 99 },
      { who: 'A', does: 'books', luck: 584390, after: 'saving' },
    ],
  },
  {
    name: 'a stranger answered 404, and a delete passed for done',
    seed: 78,
    steps: [
      { who: 'A', does: 'adds an event', luck: 848585, after: 5 },
      { who: 'A', does: TURNS, luck: 710482, after: 5 },
      { who: 'A', does: 'deletes an event', luck: 48821, after: 5 },
      { who: 'office', does: 'is out of order', luck: 542777, after: 'saving' },
      { who: 'A', does: 'books', luck: 667344, after: 0 },
      { who: 'office', does: 'deletes', luck: 512365, after: 'saving' },
      { who: 'A', does: TURNS, luck: 711140, after: 5 },
      { who: 'A', does: TURNS, luck: 278826, after: 2 },
    ],
  },
  {
    name: 'a log-out kept from the user that his edit was given up',
    seed: 794,
    steps: [
      { who: 'A', does: 'deletes', luck: 307147, after: 5 },
      { who: 'B', does: TURNS, luck: 357684, after: 99 },
      { who: 'B', does: 'edits', luck: 88389, after: 99 },
      { who: 'B', does: TURNS, luck: 137910, after: 0 },
      { who: 'B', does: 'logs out', luck: 179815, after: 5 },
    ],
  },
];
