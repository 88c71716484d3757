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
  {
    name: 'restoring a photo took back the edit of its copy in the Inspection Details of another template',
    seed: 5600,
    steps: [
      { who: 'A', does: 'switches the work mode', luck: 366394, after: 99 },
      { who: 'A', does: 'edits a photo', luck: 321164, after: 5 },
      { who: 'A', does: 'syncs', luck: 34158, after: 5 },
      { who: 'A', does: 'will be killed', luck: 167007, after: 3 },
      { who: 'B', does: 'adds a template', luck: 627139, after: 0 },
      { who: 'A', does: 'edits a photo', luck: 530405, after: 'saving' },
      { who: 'B', does: 'marks complete', luck: 673374, after: 99 },
      { who: 'A', does: 'adds a photo', luck: 980404, after: 3 },
      { who: 'B', does: 'edits a photo', luck: 713421, after: 2 },
      { who: 'A', does: 'opens', luck: 852190, after: 'saving' },
      { who: 'A', does: 'chooses an option', luck: 502206, after: 0 },
      { who: 'A', does: 'ticks', luck: 467577, after: 'saving' },
      { who: 'time', does: 'brings lost requests', luck: 183318, after: 1 },
      { who: 'A', does: 'edits a photo', luck: 665826, after: 99 },
      { who: 'B', does: 'reorders templates', luck: 641376, after: 1 },
      { who: 'A', does: 'adds an option', luck: 856100, after: 3 },
      { who: 'B', does: 'adds a photo', luck: 458829, after: 2 },
      { who: 'A', does: 'reorders templates', luck: 299588, after: 5 },
      { who: 'B', does: 'edits locations', luck: 72972, after: 0 },
      { who: 'A', does: 'edits a photo', luck: 526790, after: 0 },
      { who: 'A', does: 'restores a photo', luck: 165996, after: 2 },
      { who: 'A', does: 'will fail to use its database', luck: 629048, after: 3 },
    ],
  },
];

/** The same of two phones at one place. */
export const CLOSE_CASES: Case[] = [
  {
    name: 'a deleted photo took away the introduction that a colleague had typed',
    seed: 33,
    steps: [
      { who: 'A', does: 'finds or loses the connection', luck: 838129, after: 1 },
      { who: 'A', does: 'writes an introduction', luck: 635182, after: 3 },
      { who: 'A', does: 'adds a photo', luck: 746246, after: 99 },
      { who: 'B', does: 'adds a photo', luck: 996403, after: 0 },
      { who: 'B', does: 'deletes a photo', luck: 878963, after: 0 },
    ],
  },
  {
    name: "a colleague's photo took away what was typed in its comment",
    seed: 32,
    steps: [
      { who: 'A', does: 'photographs for a comment', luck: 748730, after: 99 },
      { who: 'B', does: 'edits a narrative comment', luck: 210372, after: 99 },
    ],
  },
  {
    name: 'the numbers of a nameplate took away its photo',
    seed: 96,
    steps: [
      { who: 'B', does: 'photographs a nameplate', luck: 363177, after: 3 },
      { who: 'A', does: 'types the numbers of a nameplate', luck: 773677, after: 99 },
    ],
  },
  {
    name: 'of two ticked options with one text, the deleted one took it out of the report',
    seed: 55,
    steps: [
      { who: 'A', does: 'renames an option', luck: 333190, after: 3 },
      { who: 'A', does: 'chooses an option', luck: 341487, after: 0 },
      { who: 'A', does: 'deletes an option', luck: 85487, after: 99 },
    ],
  },
  {
    name: 'the old name of a renamed option stayed in the report',
    seed: 775,
    steps: [
      { who: 'B', does: 'adds an option', luck: 481086, after: 99 },
      { who: 'A', does: 'adds an option', luck: 74392, after: 3 },
      { who: 'A', does: 'adds an option', luck: 516295, after: 0 },
      { who: 'B', does: 'renames an option', luck: 872626, after: 0 },
      { who: 'time', does: 'starts the next cycle', luck: 495226, after: 0 },
      { who: 'B', does: 'deletes an option', luck: 565989, after: 99 },
      { who: 'A', does: 'renames an option', luck: 874547, after: 0 },
      { who: 'A', does: 'finds or loses the connection', luck: 2317, after: 3 },
      { who: 'B', does: 'deletes an option', luck: 64065, after: 3 },
    ],
  },
];
