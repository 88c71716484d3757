/*
 * Exercises the functions behind a report's lines on small reports built from the sample fixtures.
 * A change is a function from report to report, so a test applies it and looks the result up by
 * its place; the option tests mostly run their changes on a bare control with optionsOf. Several
 * tests apply one change twice and expect the outcome of a single run, because a save may be
 * repeated.
 */
import { describe, expect, test } from 'vitest';
import {
  category,
  comment,
  control,
  GUTTERS,
  line,
  OLD_STAMP,
  photo,
  reportOf,
  SHINGLES,
  sampleReport,
  template,
} from '../../../tests/support/sampleReport';
import { findCategory, findControl, findLine, type Place } from '../find';
import type { ControlOption, InputControl, ReportLine } from '../types';
import { appendLines, lineFromMaster, newLine } from './adding';
import { addComment, newComment, ratingChips, textOf } from './comments';
import { canBecomeTemperature, setAnswer, valueCovert } from './detailAnswers';
import { lineCard } from './lineCard';
import { nextCategory, nextLine } from './nextLine';
import {
  AddDescription,
  addOption,
  chooseOption,
  deleteOption,
  isChosen,
  isTicked,
  optionRefusal,
  optionsOf,
  renameOption,
  reorderOptions,
} from './options';

/**
 * The text doubles as the uuid, so the changes below can name an option by its text unless more
 * gives another uuid.
 */
const option = (value: string, more: Partial<ControlOption> = {}) => ({ uuid: value, value, ...more });
const reportWith = (...lines: ReportLine[]) => reportOf([template('Home', [category('Roof', lines)])]);
const DESCRIPTION = { type: 'Description' };

describe('options', () => {
  const choices = control('Description', {
    values: [
      option('Wood', { uuid: 'old', is_deleted: 1 }),
      option('Brick', { is_selected: true }),
      option('Wood'),
    ],
    data: ['Brick'],
  });

  // In the first row the answer goes from Brick to nothing, to Wood, to Wood and Brick: an option
  // ticked again moves to the end. Renaming can be repeated because the key is the uuid, which
  // stays Brick when the text becomes Stone.
  test.each([
    [
      'choosing keeps the order of the taps',
      [chooseOption('Brick', false), chooseOption('Wood', true), chooseOption('Brick', true)],
      ['Wood', 'Brick'],
    ],
    [
      'renaming follows into the answer',
      [renameOption('Brick', 'Stone'), renameOption('Wood', 'Oak')],
      ['Stone'],
    ],
    ['deleting leaves the answer', [deleteOption('Brick')], []],
    ['a deleted option cannot be chosen', [chooseOption('old', true)], ['Brick']],
    ['a new option is chosen', [addOption(' Tin')], ['Brick', ' Tin']],
  ])('%s, also when a second save applies it again', (_, changes, data) => {
    const once = optionsOf(choices, changes);
    expect(once.data).toEqual(data);
    // Lays the first result over the control, as if it had been saved already, and runs the same
    // changes on that. A new option isn't doubled, as its uuid was made along with the change.
    expect(optionsOf({ ...choices, ...once }, changes)).toEqual(once);
  });

  // The answer holds texts, so two ticked Cedars share one entry, which may go only with the last
  // of them. In the fourth row the unticked c borrows their name for a moment; when it turns back
  // into Pine, it must not take Cedar out of the answer.
  test.each([
    ['one is unticked', [chooseOption('a', false)], ['Cedar']],
    ['one is deleted', [deleteOption('a')], ['Cedar']],
    ['one is renamed', [renameOption('a', 'Oak')], ['Cedar', 'Oak']],
    [
      'a third gets their name and its own back',
      [renameOption('c', 'Cedar'), renameOption('c', 'Pine')],
      ['Cedar'],
    ],
    ['both are unticked', [chooseOption('a', false), chooseOption('b', false)], []],
  ])('of two ticked options with one text, %s', (_, changes, data) => {
    const cedars = ['a', 'b'].map((uuid) => option('Cedar', { uuid, is_selected: true }));
    const values = [...cedars, option('Pine', { uuid: 'c', is_selected: false })];
    const options = optionsOf(control('Description', { values, data: ['Cedar'] }), changes);
    expect(options.data).toEqual(data);
    // The choice is kept twice, as texts in data and as ticks in values. Whatever was done, both
    // must name the same options.
    expect(options.values.filter((one) => isChosen(options, one))).toEqual(options.values.filter(isTicked));
  });

  test('a tick moves the live option, not a deleted one of the same text', () => {
    const { values } = optionsOf(choices, [chooseOption('Wood', true)]);
    expect(values.map(({ is_selected }) => is_selected)).toEqual([undefined, true, true]);
  });

  test('reordering numbers the shown options with texts; newcomers and deleted ones follow', () => {
    // Tin's key is a fresh uuid that isn't among the two keys, so it ranks at 2 + 1 = 3, behind
    // both. The deleted Wood has the key 'old' and keeps its missing order.
    const { values } = optionsOf(choices, [addOption('Tin'), reorderOptions(['Wood', 'Brick'])]);
    expect(values.map(({ value, order }) => `${value} ${order}`)).toEqual([
      'Wood 1',
      'Brick 2',
      'Tin 3',
      'Wood undefined',
    ]);
  });

  test('only blanks and the text of a shown option are refused', () => {
    // With the live Wood deleted too, its text is free again. 'brick' is refused because case is
    // ignored, while ' Brick' passes because the blank makes it another text.
    const options = optionsOf(choices, [deleteOption('Wood')]);
    expect(['  ', 'brick', ' Brick', 'Wood'].map((text) => optionRefusal(text, options))).toEqual([
      'Please add a description',
      'This item is already there.',
      undefined,
      undefined,
    ]);
  });

  test('two additional inputs without ids are kept apart, and a missing control is made', () => {
    const inputs = ['Fuel', 'Size'].map((uuid) =>
      control('Additional Input', { uuid, line_input_control_id: null, values: [option('A')] }),
    );
    let report = reportWith(
      line('Shingles', { line_input_controls: inputs }),
      line('Gutters', { line_input_controls: undefined }),
    );
    // toBe asks for the very same object: without changes, no control may be made for Gutters.
    expect(AddDescription(GUTTERS, DESCRIPTION, [])(report)).toBe(report);
    report = AddDescription(SHINGLES, { type: 'Additional Input', uuid: 'Size' }, [chooseOption('A', true)])(
      report,
    );
    report = AddDescription(GUTTERS, DESCRIPTION, [addOption('Oak')])(report);
    expect(findLine(report, SHINGLES)?.line_input_controls?.map(({ data }) => data)).toEqual([[], ['A']]);
    expect(findControl(report, GUTTERS, DESCRIPTION)).toMatchObject({ prompt: 'Description', data: ['Oak'] });
  });
});

describe('the arrow', () => {
  const details = () => category('Inspection Details', [], { is_inspection_details: 1 });
  const lines = [line('a'), line('b', { optional: 1 }), line('c', { is_deleted: 1 }), line('d')];
  // Holds what the walk must pass over: an optional category, a deleted template, and a template
  // whose only category is deleted. Two also repeats the Inspection Details, which turn up among
  // the stops under One alone. The sample's last template is the form.
  const report = reportOf([
    template('One', [details(), category('Roof', lines), category('Garage', [], { optional: 1 })]),
    template('Removed', [category('Roof')], { is_deleted: 1 }),
    template('Empty', [category('Gone', [], { is_deleted: 1 })]),
    template('Two', [details(), category('Roof'), category('About', [], { is_inspection_details: 2 })]),
    ...sampleReport().inspectiontemplates.slice(-1),
  ]);

  test('walks through what the category list shows, and round again', () => {
    // Carries each stop into the next call. There are five stops, so the fifth step has to end
    // where the walk began.
    let at: Place = { template: 'One', category: 'Inspection Details' };
    const stops = Array.from({ length: 5 }, () => {
      const stop = nextCategory(report, at);
      at = stop?.at ?? at;
      return `${stop?.route} ${at.template} ${at.category}`;
    });
    expect(stops).toEqual([
      'LineItem One Roof',
      'LineItem Two Roof',
      'LineItem Two About',
      'PDFLineItem Form General',
      'LineItem One Inspection Details',
    ]);
  });

  test('walks through the shown lines', () => {
    const after = (template: string, line?: string) =>
      nextLine(report, { template, category: 'Roof', line })?.name;
    // Only a and d are shown. From d it goes round to a; the deleted c isn't found, and index -1 +
    // 1 = 0 gives the first line. A category without lines gives undefined.
    expect([after('One', 'a'), after('One', 'd'), after('One', 'c'), after('Two')]).toEqual([
      'd',
      'a',
      'a',
      undefined,
    ]);
  });
});

describe('the card', () => {
  const cardWith = (...line_input_controls: InputControl[]) =>
    lineCard(line('l', { line_input_controls }), false);

  test.each([
    ['a deleted photo', control('Media', { data: [photo('p', { is_deleted: 1 })] }), true],
    ['a serial number', control('Nameplate', { data: { serialNumber: '7' } }), true],
    ['an additional input', control('Additional Input', { data: ['Gas'] }), true],
    ['a disabled control', control('Location', { data: ['Hall'], is_disabled: 1 }), false],
    ['information', control('Information', { data: ['<p>x</p>'] }), false],
    ['data that is null', control('Description', { data: null }), false],
  ])('answered by %s: %#', (_, answer, isAnswered) => {
    // The first row expects 0 photos as well: a deleted photo answers the line but isn't counted.
    expect(cardWith(answer)).toMatchObject({ isAnswered, photos: 0 });
  });

  test('shows both forms of a chosen option', () => {
    // Ticks come as the text 'true' or as a boolean. D is ticked but deleted, so the box leaves it
    // out.
    const values = [
      option('A', { is_selected: 'true' }),
      option('B'),
      option('C', { is_selected: true }),
      option('D', { is_selected: true, is_deleted: 1 }),
    ];
    expect(cardWith(control('Description', { values })).description?.text).toBe('A, C');
  });

  test('counts live comments only, but a deleted chosen one still answers', () => {
    const comment_input_controls = [
      control('Rating', { data: [{ Name: 'Repair', Color: 'red', include_in_summary: '1' }] }),
      control('Media', { data: [photo('p'), photo('v', { filetype: 'video' })] }),
    ];
    const deleted = comment('a', { is_selected: 1, is_deleted: 1, comment_input_controls });
    // Holds the same rating and media as the deleted one, so only deletion and choice can make the
    // cards differ.
    const unchosen = comment('b', { is_deleted: undefined, comment_input_controls });
    const card = (...comments: (typeof deleted)[]) => lineCard(line('l', { comments }), true);
    expect(card(deleted, unchosen)).toMatchObject({
      isAnswered: true,
      chips: [],
      photos: 0,
      commentCount: 1,
    });
    expect(card({ ...unchosen, is_selected: 1 })).toMatchObject({
      chips: [{ name: 'Repair', color: 'red', isInSummary: true }],
      photos: 1,
      videos: 1,
    });
  });
});

describe('"Inspection Details"', () => {
  test('answers as texts', () => {
    const answers = [
      ['A', 'B'],
      'north',
      { value: '-5', type: '°C' },
      { value: 0 },
      { value: null, type: null },
      null,
      undefined,
    ];
    // Zero is an answer and not a blank; without a unit, the separating space stays at its end.
    // Null becomes an empty text, both as the answer itself and inside one.
    expect(answers.map(valueCovert)).toEqual(['A, B', 'north', '-5 °C', '0 ', '', '', '']);
  });

  test('a temperature can be typed sign by sign, up to 998', () => {
    // Half-typed entries such as '-' and '7.' have to pass, or nobody could get to '-5' or '7.5'.
    // '1e2' is refused although JavaScript reads it as 100.
    const typed = ['', '-', '-.', '-5', '7.', '998', '999', '1000', '1e2', '5-', 'x'];
    expect(typed.filter(canBecomeTemperature)).toEqual(['', '-', '-.', '-5', '7.', '998']);
  });

  test('a line without a control can be answered', () => {
    const bare = line('Shingles', { type: 'TextBox', line_input_controls: undefined });
    // The new control takes its type and prompt from the line. The unit stays out of a text
    // answer.
    const report = setAnswer(SHINGLES, bare, 'north', '°F')(reportWith(bare));
    expect(findLine(report, SHINGLES)?.line_input_controls).toMatchObject([
      { type: 'TextBox', prompt: 'Shingles', data: ['north'] },
    ]);
  });
});

describe('adding', () => {
  // The new order is one past the highest, not the number of lines: after 0, 1 and 5 comes 6,
  // where counting would give 3.
  test.each([
    [[], 0],
    [[0, 1, 2], 3],
    [[0, 1, 5], 6],
  ])('a line after the orders %j gets %i, once', (orders, order) => {
    const add = appendLines(SHINGLES, [newLine('new', ' Vents')]);
    const report = add(add(reportWith(...orders.map((order) => line(`l${order}`, { order })))));
    expect(findCategory(report, SHINGLES)?.lines?.slice(orders.length)).toMatchObject([
      { prompt: ' Vents', order },
    ]);
  });

  test("a master's optional line is shown, and takes the category's switches", () => {
    const before = reportOf([
      template('Home', [category('Roof', [], { is_completed: true, is_printable: false })]),
    ]);
    const report = appendLines(SHINGLES, [lineFromMaster(line('Skylights', { optional: 1, line_id: 7 }))])(
      before,
    );
    const [added] = findCategory(report, SHINGLES)?.lines ?? [];
    // The copy points to its master by parent_uuid and drops the master's line_id 7. Left
    // optional, it would stay out of the shown lines.
    expect(added).toMatchObject({
      parent_uuid: 'Skylights',
      optional: 0,
      line_id: null,
      is_completed: true,
      is_printable: false,
    });
    expect([added?.uuid, added?.updated_at]).not.toEqual(['Skylights', OLD_STAMP]);
  });

  test('a new comment goes first, chosen, once', () => {
    const add = addComment(SHINGLES, newComment('new', ' Hail ', '<p>Dents</p>'), false);
    // The sample's two comments move down by one, and just once although add runs twice. The
    // blanks around Hail are trimmed, unlike the one in a new line's prompt.
    expect(findLine(add(add(sampleReport())), SHINGLES)?.comments).toMatchObject([
      { prompt: 'Hail', order: 1, is_selected: 1 },
      { prompt: 'Cracked', order: 2 },
      { prompt: 'Moss', order: 3 },
    ]);
  });
});

test("a comment's default rating stands in only for null or an empty text", () => {
  const offered = [1, 2].map((Id) => ({ Id, Name: `R${Id}`, Color: '' }));
  const names = (data: unknown) =>
    ratingChips(
      comment('c', { defaultRating_id: 2, comment_input_controls: [control('Rating', { data })] }),
      offered,
    ).map(({ name }) => name);
  // An empty list counts as an answer without ratings, so the default with Id 2 stays away; null
  // and an empty text get it.
  expect([null, '', [], [offered[0]]].map(names)).toEqual([['R2'], ['R2'], [], ['R1']]);
});

test('locations as texts', () => {
  const texts = [['Hall', 'Attic'], 'Hall', [{}], [], null].map((data) =>
    textOf(control('Location', { data })),
  );
  // Texts are joined with a bare comma. An entry that isn't a text, like {}, must not show up as
  // '[object Object]'.
  expect(texts).toEqual(['Hall,Attic', 'Hall', '', '', '']);
});
