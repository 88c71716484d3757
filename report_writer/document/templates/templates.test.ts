/*
 * Checks what adding, reordering, renaming and removing templates does to a report, above all
 * where the "Inspection Details" and their answers end up. A test builds a small report with the
 * sample helpers, runs a change over it at a fixed time and compares short texts drawn from the
 * report that comes back. Such a result is often the input of the next change, so the order of the
 * steps inside a test matters.
 */
import { expect, test } from 'vitest';
import { category, control, line, reportOf, template } from '../../../tests/support/sampleReport';
import { setFields } from '../categories/changes';
import { reorderLines } from '../categories/reordering';
import type { Change } from '../change';
import { findCategory, findLine, live, type Place } from '../find';
import { appendLines, newDetailsLine } from '../lines/adding';
import { answerControl, setAnswer, valueCovert } from '../lines/detailAnswers';
import { stampEdit } from '../stampEdit';
import type { MasterTemplate, Report } from '../types';
import { AddTemplateInspection, newTemplate } from './addTemplates';
import { type Arrangement, arrangeTemplates } from './arrangeTemplates';

const NOW = '2026-01-01 10:00:00';
/**
 * An hour after `NOW`, to give one of two rival answers the later stamp.
 */
const LATER = '2026-01-01 11:00:00';
/**
 * The change gets the report as it was, and `stampEdit` needs that same report beside the outcome,
 * so both come from one argument here.
 */
const edited = (report: Report, change: Change, now = NOW) => stampEdit(report, change(report), now).report;
/**
 * Parts of the arrangement that a test does not give are empty, so `{ removed: ['Story'] }`
 * neither names an order nor renames anything.
 */
const done = (report: Report, arrangement: Partial<Arrangement>) =>
  edited(report, arrangeTemplates({ order: [], names: {}, removed: [], ...arrangement }));

const details = (uuid: string, weather: string, ...more: string[]) =>
  category(
    uuid,
    [
      line('Weather', { line_input_controls: [control('TextBox', { data: weather })] }),
      ...more.map((it) => line(it, { line_input_controls: [control('TextBox')] })),
    ],
    { is_inspection_details: 1, prompt: 'Inspection Details' },
  );
/**
 * Deleted templates and categories are left out, but the stored `order` is printed, so a gap in
 * the numbers stays visible. The inner list becomes text with bare commas: "1 Home: 0 D,1 Garage".
 */
const outline = (report: Report) =>
  live(report.inspectiontemplates).map(
    ({ order, name, categories }) =>
      `${order} ${name}: ${live(categories).map((it) => `${it.order} ${it.uuid}`)}`,
  );
/**
 * Looks for category "D" by its uuid in whichever template is asked, so it finds an answer in
 * "Story" only once "D" itself has arrived there.
 */
const weatherIn = (report: Report, template: string) =>
  findLine(report, { template, category: 'D', line: 'Weather' })?.line_input_controls?.[0]?.data;

/**
 * The orders come from the list: "MD" 0, "Pool" 1, "Spa" 2. "Pool" keeps its 1 when "MD" is left
 * out, which is why the tests expect "2 New: 1 Pool".
 */
const master: MasterTemplate = {
  guid: 'M',
  name: 'New',
  categories: [
    details('MD', ''),
    category('Pool', [line('Pump'), line('Slide', { optional: 1 })]),
    category('Spa', [], { optional: 1 }),
  ].map((it, order) => ({ ...it, order })),
};

test('an added template stands before the forms, without optional nodes and a second "Inspection Details"', () => {
  const home = template('Home', [details('D', 'Rain'), category('Garage', [], { optional: 1 })]);
  const before = reportOf([home, template('Form', [], { is_pdf_template: 1 })]);
  const after = edited(before, AddTemplateInspection([newTemplate(before, master, NOW)]));
  expect(outline(after)).toEqual(['1 Home: 0 D,1 Garage', '2 New: 1 Pool', '3 Form: ']);
  // Compares identity: a template that the change does not touch must remain the same object, not
  // an equal copy.
  expect(after.inspectiontemplates[0]).toBe(before.inspectiontemplates[0]);
  expect(after.inspectiontemplates[1]?.categories?.[0]?.lines).toHaveLength(1);

  // Deleted "Inspection Details" still count as present: the new template does not bring "MD" in
  // their place.
  const deleted = reportOf([template('Home', [{ ...details('D', 'Rain'), is_deleted: 1 }])]);
  expect(outline(edited(deleted, AddTemplateInspection([newTemplate(deleted, master, NOW)])))).toEqual([
    '1 Home: ',
    '2 New: 1 Pool',
  ]);

  // With the whole template deleted, its details no longer count and "MD" comes along. The deleted
  // template still holds place 1, so the new one gets 2.
  const without = reportOf([{ ...home, is_deleted: 1 }]);
  const added = edited(without, AddTemplateInspection([newTemplate(without, master, NOW)]));
  expect(outline(added)).toEqual(['2 New: 0 MD,1 Pool']);
});

test('a guid that the service has ever known is not used again', () => {
  const reports = [
    reportOf([]),
    reportOf([template('M', [], { is_deleted: 1 })]),
    reportOf([], { deletedInspectionTemplates: [{ template_guid: 'M' }] }),
  ];
  // The master's own guid serves only in the first, empty report. A deleted template that has it,
  // or an entry in `deletedInspectionTemplates`, forces another one.
  expect(reports.map((it) => newTemplate(it, master, NOW).template_guid === 'M')).toEqual([
    true,
    false,
    false,
  ]);
});

test('"Inspection Details" goes with the first place, and an old copy never beats newer answers', () => {
  const story = template('Story', [details('Own', ''), category('Deck')], { is_narrative_template: 1 });
  const old = { ...details('D', 'Rain', 'Guests'), introductory_text: '<p>Old</p>' };
  const report = reportOf([template('Home', [old]), story]);
  const moved = done(report, { order: ['Story', 'Home'] });
  // "D" enters "Story" at 0 and the blank "Own" is no longer live; "Deck" goes from 1 to 2. "Home"
  // still lists its "D" as well, so from here on there are two copies that can drift apart.
  expect(outline(moved)).toEqual(['1 Story: 0 D,2 Deck', '2 Home: 0 D']);
  expect(weatherIn(moved, 'Story')).toBe('Rain');

  // Puts a newer "D" straight into "Home" while the copy in "Story" still says "Rain". This one
  // also lacks the line "Guests" and the old introduction, which the last two checks rely on. A
  // mere rename is then enough to bring "Snow" to "Story".
  moved.inspectiontemplates[0]!.categories![0] = { ...details('D', 'Snow'), order: 0 };
  expect(weatherIn(done(moved, { names: { Home: 'House' } }), 'Story')).toBe('Snow');

  const back = done(moved, { removed: ['Story'] });
  expect(weatherIn(back, 'Home')).toBe('Snow');
  // "Guests" now exists only in the copy of "Story". It comes back marked as deleted, and the old
  // introduction gives way to null, so neither shows up again in "Home".
  expect(findLine(back, { template: 'Home', category: 'D', line: 'Guests' })?.is_deleted).toBe(1);
  expect(findCategory(back, { template: 'Home', category: 'D' })?.introductory_text).toBeNull();
});

test('"Inspection Details" that were answered in two templates keep the newer answer of each line', () => {
  const [home, story] = ['Home', 'Story'].map((it) => ({ template: it, category: 'D' })) as [Place, Place];
  const old = template('Home', [details('D', 'Clear', 'Guests', 'Access')]);
  let report = done(reportOf([old, template('Story')]), { order: ['Story', 'Home'] });
  report = edited(report, appendLines(home, [newDetailsLine('Wind', 'Wind', 'TextBox')]));
  for (const [owner, name, text, now] of [
    [home, 'Weather', 'Rain', NOW],
    [home, 'Wind', 'Strong', NOW],
    [home, 'Access', 'Ladder', NOW],
    [story, 'Access', '', LATER],
    [story, 'Guests', 'Two', NOW],
    [home, 'Guests', '', LATER],
  ] as const) {
    // The line is looked up in the report of the previous pass, since each pass yields a new one.
    // "Access" and "Guests" are each filled in one template at `NOW` and emptied in the other at
    // `LATER`.
    const at = { ...owner, line: name };
    report = edited(report, setAnswer(at, findLine(report, at)!, text, ''), now);
  }
  report = edited(report, reorderLines(story, ['Guests', 'Weather', 'Access']));
  // "Weather" is deleted in "Story" only, while "Home" has it answered with "Rain".
  report = edited(report, setFields({ ...story, line: 'Weather' }, { is_deleted: 1 }));

  const answers = (after: Report) =>
    live(findCategory(after, home)?.lines).map(
      (it) => `${it.order} ${it.uuid} ${valueCovert(answerControl(it)?.data)}`,
    );
  // A later empty answer does not beat a text: "Ladder" and "Two" both survive. "Weather" is live
  // again with the answer from "Home", the order is the one set in "Story", and "Wind", known only
  // to "Home", comes last.
  const newest = ['0 Guests Two', '1 Weather Rain', '2 Access Ladder', '3 Wind Strong'];
  expect(answers(done(report, { order: ['Home', 'Story'] }))).toEqual(newest);
  expect(answers(done(report, { removed: ['Story'] }))).toEqual(newest);

  // Once the details in "Home" are deleted, their answers no longer compete. What is left is the
  // state of "Story": "Weather" deleted, "Access" empty and no "Wind".
  const deleted = edited(report, setFields(home, { is_deleted: 1 }));
  expect(answers(done(deleted, { removed: ['Story'] }))).toEqual(['0 Guests Two', '2 Access ']);
});

test('a colleague\'s answered "Inspection Details" of another template stay', () => {
  const report = reportOf([
    template('Home', [details('D', 'Clear')]),
    template('Pool', [details('P', 'Rain')]),
  ]);
  // "D" and "P" are different categories and both are answered, so neither replaces the other.
  // When "Pool" goes, "P" moves to the front of "Home" and pushes "D" from 0 to 1.
  const moved = done(report, { order: ['Pool', 'Home'] });
  expect(outline(moved)).toEqual(['1 Pool: 0 P', '2 Home: 0 D']);
  expect(outline(done(moved, { removed: ['Pool'] }))).toEqual(['1 Home: 0 P,1 D']);

  // The counterpart with a blank "D": removing its template carries nothing over, and "P" stays
  // alone.
  const blank = reportOf([template('Home', [details('D', '')]), template('Pool', [details('P', 'Rain')])]);
  expect(outline(done(blank, { removed: ['Home'] }))).toEqual(['1 Pool: 0 P']);
});

test('a line that "Inspection Details" bring back as it was does not change', () => {
  const moved = done(reportOf([template('Home', [details('D', 'Rain')]), template('Story')]), {
    order: ['Story', 'Home'],
  });
  const place = { template: 'Home', category: 'D', line: 'Weather' };
  // Identity again: the details went to "Story" and back with the same answer, so the line in
  // "Home" must not be rebuilt.
  expect(findLine(done(moved, { order: ['Home', 'Story'] }), place)).toBe(findLine(moved, place));
});

test('a deleted "Inspection Details" stays deleted, and a template that came meanwhile stays', () => {
  const report = reportOf([
    template('Home', [{ ...details('D', 'Rain'), is_deleted: 1 }]),
    template('Came', [category('Shed')]),
    template('Pool', [category('Pump')]),
  ]);
  // The order does not mention "Came", which is kept and put last instead of being dropped. The
  // deleted "D" does not travel to "Pool", although that template is now first.
  expect(outline(done(report, { order: ['Pool', 'Home'] }))).toEqual([
    '1 Pool: 0 Pump',
    '2 Home: ',
    '3 Came: 0 Shed',
  ]);
});
