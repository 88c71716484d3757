/*
 * Checks which places and screens a spoken phrase leads to, from the category list, from a
 * category and from a line. One report, built once and only read, serves all tests. Its names and
 * flags are chosen for the awkward cases: odd spacing, a missing prompt, and optional or deleted
 * nodes.
 */
import { expect, test } from 'vitest';
import { category, line, reportOf, template } from '../../../tests/support/sampleReport';
import { Category, Details, Intermediate, Line, type VoiceOption } from './matchers';

const details = () => category('Inspection Details', [line('Weather')], { is_inspection_details: 1 });
const report = reportOf([
  template('Home', [
    details(),
    category('Roof', [line('Roof Covering'), line('Flashing'), line('Skylights', { optional: 1 })]),
    category('Heating & Cooling', [line('Furnace'), line('A/C'), line('Flue', { is_deleted: 1 })]),
    category('Attic/Crawl'),
    category('Porch ', [line('Steps  and Rails'), line("Owner's Gate"), line('x', { prompt: undefined })]),
    category('Garage', [line('Opener')], { optional: 1 }),
    category('Notes', [], { is_inspection_details: 2 }),
  ]),
  template('Second', [details()]),
  template('Removed', [category('Pool')], { is_deleted: 1 }),
  template('Form', [], { is_pdf_template: 1, pdf_categories: [category('Termites')] }),
]);
/**
 * The separator adds its own spaces, so "Porch ", which ends in one, gives two before the ">".
 */
const rows = (options: VoiceOption[]) => options.map(({ names }) => names.join(' > '));
const FURNACE = 'Heating & Cooling > Furnace';

// "roof" finds the line "Roof Covering" while "roofing" finds the category. "comma" is taken for
// "comment", and a curly apostrophe matches the straight one. "weather" gives one row although two
// templates have that line. The long phrase names only optional or deleted nodes, a line of an
// optional category, a deleted template's category and a form's category, so nothing may match.
test.each<[string, string[]]>([
  ['roof', ['Roof > Roof Covering']],
  ['roofing', ['Roof']],
  ['roofing furnace', ['Roof', FURNACE]],
  ['heating', ['Heating & Cooling']],
  ['furnace video', [FURNACE, `${FURNACE} > Camera`]],
  ['furnace comma photo', [FURNACE, `${FURNACE} > Camera`, `${FURNACE} > Comment`]],
  ['heating furnace photo', [FURNACE]],
  ['roofing introductory text', ['Roof', 'Roof > Introductory text']],
  ['crawl', ['Attic/Crawl']],
  ['porch', ['Porch ']],
  ['the owner’s', ["Porch  > Owner's Gate"]],
  ['weather', ['Inspection Details > Weather']],
  ['take a picture', []],
  ['skylights flue garage opener pool termites', []],
  ['', []],
])('"%s" on the category list', (heard, expected) => expect(rows(Category(report, heard))).toEqual(expected));

test('what a match opens', () => {
  expect(Category(report, 'notes')).toMatchObject([{ route: 'reset', target: { screen: 'AdditionalInfo' } }]);
  // The line itself opens as a popup; the camera and the comment that follow it are reset routes.
  expect(
    Category(report, 'weather photo comment').map(({ route, target }) => [route, target.screen]),
  ).toEqual([
    ['popup', 'LineItemDetails'],
    ['reset', 'Media'],
    ['reset', 'LineItemDetails'],
  ]);
  expect(Category(report, 'furnace video')[1]).toMatchObject({
    at: { template: 'Home', category: 'Heating & Cooling', line: 'Furnace' },
    target: { screen: 'Media', mode: 'video' },
  });
  // "comment" alone names no intermediate screen, hence undefined.
  expect(
    ['incomplete comments', 'multimedia', 'comment'].map((heard) => Intermediate(heard)?.screen),
  ).toEqual(['Comments_Incomplete', 'Media_Intermediary', undefined]);
});

test('a command without a name means the category or the line on the screen', () => {
  const roof = { template: 'Home', category: 'Roof' };
  const at = { ...roof, line: 'Flashing' };
  // The category list has no current place to fall back on, so the same word that works inside
  // "Roof" finds nothing here.
  expect(Category(report, 'introductory')).toEqual([]);
  expect(Line(report, roof, 'introductory')).toMatchObject([{ route: 'navigate', at: roof }]);
  // A spoken name wins over the line on the screen.
  expect(rows(Details(report, at, 'furnace'))).toEqual([FURNACE]);
  expect(Details(report, at, 'record, add comment')).toMatchObject([
    { at, target: { screen: 'Media', mode: 'photo' } },
    { at, target: { screen: 'LineItemDetails', initRoute: 'Comments', action: 'new' } },
  ]);
  // The fallback needs a line that the report still has; for an unknown one the result is empty.
  expect(Details(report, { ...at, line: 'gone' }, 'photo')).toEqual([]);
});
