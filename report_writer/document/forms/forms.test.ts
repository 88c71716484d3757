/*
 * Checks how form answers are stored, marked for printing, read as text or date, and laid out as a
 * table. The stored cases build a change, apply it to a sample report and look the entry up again
 * by merge id. The others call the pure helpers directly.
 */
import { expect, test } from 'vitest';
import { sampleReport } from '../../../tests/support/sampleReport';
import { inTurn } from '../change';
import { findPdfValue } from '../find';
import type { PDFElementSpec, Report } from '../types';
import { orderOf } from './elements';
import { DATE_FORMAT, NUMBER_TEXT, readDate, YEAR_TEXT } from './inputs';
import { tableData } from './table';
import { elementValue, setExpandingBox, setPDFArray } from './values';

const text = (merge_id: string, value?: string): PDFElementSpec => ({ type: 'Input/Text', merge_id, value });
const box = (merge_id: string, ...elements: PDFElementSpec[]): PDFElementSpec => ({
  type: 'Layout/ExpandingCheckBox',
  merge_id,
  elements,
});

test.each(['', null])('an entry that holds %o hides the initial value', (emptied) => {
  const owner = text('owner', 'N/A');
  expect(elementValue(sampleReport(), 'Form', owner)).toBe('N/A');
  // The fallback to the element's own value depends on whether an entry exists, not on what it
  // holds, so a stored null wins over 'N/A'.
  const report = setPDFArray('Form', owner, emptied)(sampleReport());
  expect(elementValue(report, 'Form', owner)).toBe(emptied);
  expect(findPdfValue(report, 'Form', 'owner')).toEqual({
    template_id: 'id-Form',
    type: 'Input/Text',
    merge_id: 'owner',
    value: emptied,
  });
});

test('only answers that show are marked for printing', () => {
  const [note, year, blank] = [text('note'), text('year'), text('blank')];
  const inner = box('inner', year);
  const outer = box('outer', { type: 'Layout/Group', elements: [note, blank] }, inner);
  const marks = (report: Report) =>
    ['outer', 'note', 'inner', 'year'].map((id) => findPdfValue(report, 'Form', id)?.show_in_pdf);
  // The order matters: a box marks only entries that exist already, so both answers are stored
  // before the boxes are set. Switching `outer` off last puts 0 on everything inside, even in
  // `inner`, which is on. `outer` does not mark itself, hence undefined.
  const filled = inTurn(
    setPDFArray('Form', note, 'x'),
    setPDFArray('Form', year, '1999'),
    setExpandingBox('Form', inner, true),
    setExpandingBox('Form', outer, false),
  )(sampleReport());
  expect(marks(filled)).toEqual([undefined, 0, 0, 0]);

  const reopen = setExpandingBox('Form', outer, true);
  expect(marks(reopen(filled))).toEqual([undefined, 1, 1, 1]);
  // `inner` is a child of the open `outer` and keeps its 1; only what lies inside it, `year`,
  // drops to 0.
  expect(marks(reopen(setExpandingBox('Form', inner, false)(filled)))).toEqual([undefined, 1, 1, 0]);
  expect(findPdfValue(reopen(filled), 'Form', 'blank')).toBeUndefined();
});

test('the order is a number at the top and a path below', () => {
  const at = (order?: number) => ({ ...text('x'), order });
  expect([
    orderOf(at(2)),
    orderOf(at(2), 3),
    orderOf(at(0)),
    orderOf(at(2), ''),
    orderOf(at(), '3.1'),
  ]).toEqual([2, '3.2', '', '.2', '3.1.']);
});

// `held` texts may stand in the field while typing but are not stored. '-199' has the length of a
// year, yet is refused because it parses below zero.
test.each([
  [
    'number',
    NUMBER_TEXT,
    {
      stored: ['', '.5', '0.', '-5', ' 1e3 '],
      held: ['.', '-', '-.'],
      refused: ['1,5', '1.2.', '0x1', '--'],
    },
  ],
  ['year', YEAR_TEXT, { stored: ['', '1998'], held: ['1', '199'], refused: ['a', '-199', '19980'] }],
])('what a %s field takes and stores', (_, rule, { stored, held, refused }) => {
  const all = [...stored, ...held, ...refused];
  expect(all.filter(rule.takes)).toEqual([...stored, ...held]);
  expect(all.filter(rule.takes).filter(rule.stores)).toEqual(stored);
});

test('a date is read from its two stored forms, and from nothing else', () => {
  // Local time, with months counted from 0, so this is May 1. Near midnight the UTC text can name
  // another day, but reading it must give the local one.
  const iso = new Date(2024, 4, 1, 23, 30).toISOString();
  const shown = [iso, '12/31/2023', '1/2/2023', '13/01/2023', 'soon', 5, null].map((value) =>
    readDate(value)?.format(DATE_FORMAT),
  );
  expect(shown).toEqual(['05/01/2024', '12/31/2023', ...Array(5).fill(undefined)]);
});

test('a table sorts its cells, and draws two group titles over the six columns', () => {
  const row = (index: number, kinds: number[]) =>
    kinds.map((type, col) => ({ type, row: index, col, title: `${index}${col}` }));
  // Row 10 comes before row 2 here and the list is reversed below, so only a numeric sort gives
  // the expected rows. The unknown kind 9 gets the wide width.
  const elements = [
    ...row(0, [2, 2, 2, 2, 2, 2, 2]),
    ...row(1, [0, 3]),
    ...row(10, [1, 4]),
    ...row(2, [1, 9]),
  ];
  const rows = tableData({ type: 'Layout/Table', elements: elements.reverse() });
  expect(
    rows.map(({ height, fixed, scrolled }) => [
      height,
      ...[fixed, scrolled].map((cells) => cells.map(({ width }) => width)),
    ]),
  ).toEqual([
    [30, [], [508, 254]],
    [44, [51], [127]],
    [44, [51], [127]],
    [44, [51], [127]],
  ]);
  // '100' is the title in column 0 of row 10, and '11' the column title from row 1.
  expect(rows[3]?.scrolled[0]?.name).toBe('100, 11');
});
