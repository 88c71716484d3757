import { expect, test } from 'vitest';
import {
  category,
  comment,
  control,
  line,
  photo,
  reportOf,
  template,
} from '../../../tests/support/sampleReport';
import { countCategories } from '../lineCounts';
import type { ReportLine, ReportRating } from '../types';
import { incompleteGroups, mediaGroups } from './lists';
import { overviewCounts } from './overviewCounts';
import { markComplete, publishStatus } from './publishStatus';
import { ratingGroups } from './ratingGroups';

const withLines = (...lines: ReportLine[]) => reportOf([template('Home', [category('Roof', lines)])]);
const answer = (type: string, data: unknown) => ({ line_input_controls: [control(type, { data })] });
const media = (...ids: string[]) => control('Media', { data: ids.map((id) => photo(id)) });

test.each([
  ['an information text', answer('Information', ['<p>Old</p>']), [true, false, false]],
  ['a check box', answer('CheckBox', ['Rain']), [false, false, true]],
  ['a deleted photo', answer('Media', [photo('p', { is_deleted: 1 })]), [true, true, true]],
  [
    'a deleted, selected comment',
    { comments: [comment('k', { is_selected: 1, is_deleted: 1 })] },
    [true, true, true],
  ],
  ['a comment selected with true', { comments: [comment('k', { is_selected: true })] }, [false, true, true]],
])('%s completes a line for the overview, the incomplete items, the category list', (_, fields, expected) => {
  const report = withLines(line('Shingles', fields));
  expect([
    overviewCounts(report).incomplete === '0/1',
    incompleteGroups(report).length === 0,
    countCategories(report).completeLines === 1,
  ]).toEqual(expected);
});

test('ratings of two templates are joined; a comment with two is one comment and two summary items', () => {
  const rating = (Name: string, include_in_summary: number | string): ReportRating => ({
    ...{ Id: Math.random(), Name, Color: '#000000', include_in_summary },
  });
  const rated = comment('Leak', {
    is_selected: 1,
    comment_input_controls: [control('Rating', { data: [rating('Poor', 1), rating('Safety', 1)] })],
  });
  const report = reportOf([
    template('A', [], { rating_data: [rating('Good', 0), rating('Poor', '1')] }),
    template('B', [category('Roof', [line('Shingles', { comments: [rated] })])], {
      rating_data: [rating('Poor', 1), rating('Safety', 1)],
    }),
  ]);
  expect(
    ratingGroups(report).groups.map(({ rating, entries }) => `${entries.length} ${rating.Name}`),
  ).toEqual(['0 Good', '1 Poor', '0 Unrated', '1 Safety']);
  expect(overviewCounts(report)).toMatchObject({ comments: '1 comments', summary: '1 Poor,  1 Safety' });
});

test('removed templates and deleted comments are in no count and no list', () => {
  const chosen = { is_selected: 1, comment_input_controls: [media('p')] };
  const form = template('Form', [], { is_pdf_template: 1 });
  const removed = template(
    'Old',
    [category('Roof', [line('a'), line('b', { comments: [comment('k', chosen)] })])],
    {
      is_deleted: 1,
    },
  );
  expect(overviewCounts(reportOf([removed, form])).hasLines).toBe(false);

  const report = withLines(line('Shingles', { comments: [comment('k', { ...chosen, is_deleted: 1 })] }));
  report.inspectiontemplates.push(removed);
  expect(overviewCounts(report)).toMatchObject({
    incomplete: '0/1',
    comments: '0 comments',
    media: '0 photos, 0 videos',
  });
  expect([...incompleteGroups(report), ...mediaGroups(report)]).toEqual([]);
});

test('media stand by category, forms last; two copies of a template stay apart', () => {
  const shingles = line('Shingles', {
    line_input_controls: [media('own'), { ...media('hidden'), is_disabled: 1 }],
    comments: [
      comment('a', { is_selected: 1, comment_input_controls: [media('chosen')] }),
      comment('b', { comment_input_controls: [media('not chosen')] }),
    ],
  });
  const roof = category('Roof', [shingles, line('Gutters')], { introductory_text_media: [photo('intro')] });
  const report = reportOf([
    template('Form', [], {
      is_pdf_template: 1,
      pdf_categories: [{ ...category('Findings'), elements: [{ type: 'MediaUploader', merge_id: 'm' }] }],
      pdf_data: [{ merge_id: 'm', type: 'MediaUploader', value: [photo('clip', { filetype: 'video' })] }],
    }),
    template('A', [roof]),
    template('B', [roof]),
  ]);
  const groups = mediaGroups(report);
  expect(groups.map((group) => `${group.category_name}: ${group.media.map(({ id }) => id)}`)).toEqual([
    'Roof: intro,own,chosen',
    'Roof: intro,own,chosen',
    'Findings: clip',
  ]);
  expect(new Set(groups.map(({ key }) => key)).size).toBe(3);
  expect(incompleteGroups(report).map((group) => group.template)).toEqual(['A', 'B']);
  expect(overviewCounts(report).media).toBe('8 photos, 1 videos');
});

test.each([
  [undefined, 'In-Progress', true, false],
  [6, 'Complete', false, true],
  [7, 'Published', false, true],
])('status %s reads "%s"', (status, text, canComplete, canResend) => {
  const report = reportOf([], { status, qav_report_published_on: '2025-03-05 13:05:09' });
  const shown = publishStatus(report, 'In-Progress');
  expect(shown).toMatchObject({ status: text, canComplete, canResend });
  expect(shown.published.startsWith('Published 03/0')).toBe(!canComplete);
  expect(markComplete('2025-03-06 10:00:00')(report).status).toBe(status ?? 6);
});
