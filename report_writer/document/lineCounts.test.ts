/*
 * Pins down where the two rules for a complete line agree and where they part. The table puts one
 * line through both: countCategory for the category list and getIncompleteLines for the upload.
 * The later tests add up whole reports with countCategories and withLineCounts, and compare the
 * totals with what the overview and the list of incomplete items show.
 */
import { expect, it } from 'vitest';
import {
  category,
  comment,
  control,
  line,
  photo,
  reportOf,
  template,
} from '../../tests/support/sampleReport';
import { countCategories, countCategory, getIncompleteLines, withLineCounts } from './lineCounts';
import { incompleteGroups } from './review/lists';
import { overviewCounts } from './review/overviewCounts';
import type { ReportLine } from './types';

const holding = (...controls: [string, unknown][]) => ({
  line_input_controls: controls.map(([type, data]) => control(type, { data })),
});
const deletedPhoto = [photo('a', { is_deleted: 1 })];

// The list rule looks at stored entries, so a deleted photo still counts there, while the upload
// rule looks at live ones. For the upload the first "Media" control of a line decides alone, which
// gives the text behind it 0; among a comment's controls any answer is enough, so its location
// gives 1. A temperature of two nulls counts for the upload because its object has keys.
it.each<[string, Partial<ReportLine>, inList: number, inUpload: number]>([
  ['nothing', holding(['Rating', []], ['TextBox', ''], ['Location', null]), 0, 0],
  ['a tick', { is_completed: true }, 1, 1],
  ['a rating', holding(['Rating', [{ Id: 1 }]]), 0, 1],
  ['a deleted photo', holding(['Media', deletedPhoto]), 1, 0],
  ['a text behind an empty "Media" control', holding(['Media', []], ['TextBox', 'x']), 1, 0],
  ['a nameplate with only a photo', holding(['Nameplate', { modelNumber: '', image: photo('a') }]), 0, 1],
  ['a temperature without a value', holding(['Temperature', { value: null, type: null }]), 0, 1],
  ['a temperature', holding(['Temperature', { value: '70' }]), 1, 1],
  ['an answer of an unknown type', holding(['constructor', ['x']]), 0, 1],
  ['a chosen comment that is deleted', { comments: [comment('a', { is_selected: 1, is_deleted: 1 })] }, 1, 0],
  [
    "a comment's location",
    {
      comments: [
        comment('a', {
          comment_input_controls: holding(['Media', deletedPhoto], ['Location', ['Roof']])
            .line_input_controls,
        }),
      ],
    },
    0,
    1,
  ],
])('a line with %s', (_, fields, inList, inUpload) => {
  // Each rule remembers its result by category object, so every row needs a category of its own.
  const one = category('Roof', [line('Shingles', fields)]);
  expect(countCategory(one)).toEqual({ completeLines: inList, totalLines: 1 });
  const home = template('Home', [one]);
  expect(getIncompleteLines(reportOf([home]), home)).toEqual({ completeLines: inUpload, totalLines: 1 });
});

it('counts a report without its forms and what is deleted', () => {
  const lines = [line('a'), line('b'), line('c', { is_deleted: 1 })];
  const report = reportOf([
    template('Home', [
      category('Completed', lines, { is_completed: true }),
      category('Additional', lines, { is_inspection_details: 2, introductory_text: 'Text' }),
      category('Deleted', lines, { is_deleted: 1 }),
    ]),
    template('Deleted', [category('Roof', lines)], { is_deleted: 1 }),
    template('Form', [category('Roof', lines)], { is_pdf_template: 1 }),
  ]);
  // "Completed" gives 0 of 2, since the list ignores the category's own tick, and "Additional"
  // gives 1 of 1 for its introductory text.
  expect(countCategories(report)).toEqual({ completeLines: 1, totalLines: 3 });
  // Here the tick completes both lines of "Completed", while the two live lines of "Additional"
  // count as open: 2 and 2.
  expect(withLineCounts(report)).toMatchObject({
    completed_line_input_controls: 2,
    incomplete_line_input_controls: 2,
  });
});

it('counts no line that the lists hide', () => {
  const details = () =>
    category('D', [line('Weather')], { is_inspection_details: 1, prompt: 'Inspection Details' });
  const report = reportOf([
    template('Home', [details(), category('Roof', [line('a'), line('b', { optional: 1 })])]),
    template('Imported', [details(), category('Spa', [line('Pump')], { optional: 1 })]),
  ]);
  // Besides "a" only one "Weather" line is counted, although both templates hold the details
  // category.
  expect(countCategories(report)).toEqual({ completeLines: 0, totalLines: 2 });
  expect(withLineCounts(report).incomplete_line_input_controls).toBe(2);
  expect(overviewCounts(report).incomplete).toBe('1/1');
  expect(incompleteGroups(report).map(({ lines }) => lines.map(({ uuid }) => uuid))).toEqual([['a']]);
});
