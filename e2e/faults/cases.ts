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
  {
    name: "a killed app woke up and closed its successor's database",
    seed: 5268,
    steps: [
      { who: 'B', does: TURNS, luck: 631434, after: 'saving' },
      { who: 'B', does: 'adds an event', luck: 921865, after: 20 },
      { who: 'B', does: 'edits an event', luck: 482269, after: 'saving' },
      { who: 'B', does: TURNS, luck: 915210, after: 99 },
      { who: 'B', does: 'is restarted', luck: 971964, after: 'saving' },
      { who: 'A', does: 'will be killed', luck: 437690, after: 99 },
      { who: 'A', does: 'edits', luck: 480579, after: 5 },
      { who: 'B', does: 'edits', luck: 949436, after: 20 },
      { who: 'B', does: TURNS, luck: 6214, after: 99 },
      { who: 'B', does: 'will be killed', luck: 297755, after: 2 },
      { who: 'B', does: TURNS, luck: 523355, after: 2 },
      { who: 'B', does: TURNS, luck: 904337, after: 2 },
      { who: 'B', does: 'edits', luck: 652286, after: 'saving' },
    ],
  },
  {
    name: "a killed app closed its successor's database after a change of the schedule",
    seed: 5301,
    steps: [
      { who: 'A', does: TURNS, luck: 254197, after: 99 },
      { who: 'A', does: 'books', luck: 87206, after: 'saving' },
      { who: 'B', does: 'edits', luck: 30312, after: 'saving' },
      { who: 'office', does: 'is out of order', luck: 125696, after: 'saving' },
      { who: 'B', does: 'edits an event', luck: 979965, after: 'saving' },
      { who: 'B', does: 'edits', luck: 630961, after: 99 },
      { who: 'A', does: TURNS, luck: 643599, after: 0 },
      { who: 'A', does: 'logs out', luck: 346405, after: 5 },
      { who: 'A', does: 'edits', luck: 668066, after: 2 },
      { who: 'A', does: TURNS, luck: 899301, after: 20 },
      { who: 'A', does: 'syncs', luck: 674882, after: 'saving' },
      { who: 'office', does: 'books', luck: 636493, after: 99 },
      { who: 'A', does: 'books', luck: 184910, after: 99 },
      { who: 'B', does: TURNS, luck: 612881, after: 'saving' },
      { who: 'B', does: 'changes the schedule', luck: 831324, after: 2 },
      { who: 'B', does: 'will be killed', luck: 272806, after: 5 },
      { who: 'B', does: TURNS, luck: 584102, after: 'saving' },
      { who: 'B', does: 'changes the schedule', luck: 836510, after: 'saving' },
    ],
  },
];
