import { describe, expect, test } from 'vitest';
import {
  category,
  comment,
  control,
  line,
  OLD_STAMP,
  reportOf,
  template,
} from '../../../tests/support/sampleReport';
import type { Change } from '../change';
import { findCategory, findLine } from '../find';
import { MergeInspectionTemplateData } from '../merge';
import { stampEdit } from '../stampEdit';
import { stampNow } from '../stamps';
import type { Report, ReportCategory } from '../types';
import { appendCategories, categoryFromMaster, newCategory, pickerEntries } from './adding';
import { cardLooks } from './cardLooks';
import { setSwitch } from './changes';
import { duplicateOf, modifyString } from './copies';
import { newIndicator, saveIndicators } from './indicators';
import { categoryColorCodes, shownCategories } from './listing';
import { optionsFor } from './optionsFor';
import { reorderCategories, withUndrawn } from './reordering';

const home = (...categories: ReportCategory[]) => reportOf([template('Home', categories)]);
const edited = (report: Report, change: Change) => stampEdit(report, change(report), stampNow()).report;
const categoriesOf = (report: Report) => report.inspectiontemplates[0]!.categories!;
const listed = (nodes: { prompt: string; order?: number }[] = []) =>
  nodes.map(({ prompt, order }) => `${order} ${prompt}`);
const ROOF = { template: 'Home', category: 'Roof' };
const details = () => category('Inspection Details', [], { is_inspection_details: 1 });

describe('copies', () => {
  test.each([
    ['Roof', [], 'Roof 2'],
    ['Roof', ['Roof 2', 'Roof 3'], 'Roof 4'],
    ['Roof 9', [], 'Roof 10'],
    ['Roof 19', [], 'Roof 110'],
    ['Level 1.5', [], 'Level 1.6'],
    ['Area 1e5', [], 'Area 1e6'],
    ['Unit -3', [], 'Unit -4'],
    ['Roof 2A', [], 'Roof 2A 2'],
    ['2', [], '2 2'],
    ['Roof ', [], 'Roof  2'],
    ['', ['2'], '2'],
  ])('"%s" beside %j is copied as "%s"', (name, taken, copy) => expect(modifyString(name, taken)).toBe(copy));

  test('a category follows its source, with new uuids for all but the controls; deleted names are free', () => {
    const shingles = line('Shingles', {
      line_input_controls: [control('Rating')],
      comments: [comment('Moss')],
    });
    const report = home(
      category('Roof', [shingles], { category_id: 7 }),
      category('Roof 2', [], { is_deleted: 1 }),
      category('Attic'),
    );
    const { at, insert } = duplicateOf(report, ROOF)!;
    const after = edited(report, insert);

    expect(listed(categoriesOf(after))).toEqual(['0 Roof', '1 Roof 2', '2 Roof 2', '3 Attic']);
    expect(categoriesOf(after).map(({ updated_at }) => updated_at === OLD_STAMP)).toEqual([
      true,
      false,
      false,
      false,
    ]);
    const copy = findCategory(after, at)!;
    expect(copy).toMatchObject({
      order: 1,
      category_id: 7,
      lines: [{ line_input_controls: [{ uuid: 'Rating' }] }],
    });
    expect(JSON.stringify(copy)).not.toMatch(/"uuid":"(Roof|Shingles|Moss)"/);
    expect(duplicateOf(report, { ...ROOF, category: 'Roof 2' })).toBeUndefined();
  });

  test('a line without comments or controls is copied too', () => {
    const report = home(category('Roof', [{ uuid: 'Vent', prompt: 'Vent' }, line('Gutters')]));
    const { at, insert } = duplicateOf(report, { ...ROOF, line: 'Vent' })!;
    expect(listed(findCategory(insert(report), ROOF)?.lines)).toEqual(['0 Vent', '1 Vent 2', '2 Gutters']);
    expect(findLine(insert(report), at)?.prompt).toBe('Vent 2');
  });
});

describe('adding', () => {
  test('new categories stay last after a merge, whatever gaps the orders have, and are added once', () => {
    const report = home(category('A'), category('B'), category('C', [], { order: 5 }));
    const master = category('Garage', [line('Door'), line('Opener', { optional: 1 })], {
      optional: 1,
      order: 2,
    });
    const garage = categoryFromMaster(master);
    const added = edited(report, appendCategories('Home', [newCategory('new', 'Sh'), garage]));
    const again = edited(added, appendCategories('Home', [newCategory('new', 'Shed')]));

    const merged = categoriesOf(MergeInspectionTemplateData(again, report));
    expect(listed(merged)).toEqual(['0 A', '1 B', '5 C', '6 Shed', '7 Garage']);
    expect(merged[4]).toMatchObject({
      parent_uuid: 'Garage',
      optional: 0,
      template_id: 'id-Home',
      lines: [{ uuid: 'Door' }],
    });
    expect(listed(categoriesOf(appendCategories('Home', [garage])(home())))).toEqual(['0 Garage']);
  });

  test("the picker offers the masters of the template's kind and marks its own", () => {
    const plain = { is_texas: 0, is_pdf_template: 0, is_narrative_template: 0 };
    const rows = Object.entries({
      Home: {},
      Pool: {},
      Story: { is_narrative_template: 1 },
      Form: { is_pdf_template: 1 },
      State: { is_texas: 1 },
      Odd: { is_texas: null },
    }).map(([name, more]) => ({ ...plain, ...more, name, master_uuid: `master-${name}` }));
    const names = (more = {}) => pickerEntries(template('Home', [], more), rows).map(({ name }) => name);
    expect(names()).toEqual(['Current Template (Home)', 'Pool']);
    expect(names({ is_narrative_template: 1 })).toEqual(['Story']);
  });
});

test('the list hides optional and deleted categories, and further "Inspection Details" without an answer', () => {
  const weather = line('Weather', { is_completed: true });
  const report = reportOf([
    template('Removed', [details()], { is_deleted: 1 }),
    template('Pool', [category('Pump'), category('Spa', [], { optional: 1 })]),
    template('Home', [details(), category('Gone', [], { is_deleted: 1 })]),
    template('Barn', [details(), category('Loft')]),
    template('Shed', [{ ...details(), lines: [weather] }]),
  ]);
  const shown = report.inspectiontemplates
    .slice(1)
    .map((each) => shownCategories(report, each).map(({ uuid }) => uuid));
  expect(shown).toEqual([['Pump'], ['Inspection Details'], ['Loft'], ['Inspection Details']]);
});

test('the indicators of a category follow the order of the report, without those of deleted lines', () => {
  const flags = ['a', 'b', 'c', 'd'].map((guid) => ({
    guid,
    name: guid,
    color_code: '',
    is_deleted: Number(guid === 'c'),
  }));
  const lines = [
    line('l', { inspector_flagging_guids: ['c', 'b', 'a'] }),
    line('gone', { is_deleted: 1, inspector_flagging_guids: ['d'] }),
  ];
  const shown = categoryColorCodes(category('Roof', lines, { inspector_flagging_guids: ['b'] }), flags);
  expect(shown.map(({ guid }) => guid)).toEqual(['a', 'b']);
});

test("a category's switches set all its lines, and its card follows", () => {
  const report = home(category('Roof', [line('A', { is_completed: true }), line('B'), line('C'), line('D')]));
  const looks = (of: Report) => cardLooks(findCategory(of, ROOF)!, false);
  expect(looks(report).percentage).toBe(25);
  expect(looks(setSwitch(ROOF, 'is_completed', true)(report)).percentage).toBe(100);

  const unprinted = setSwitch(ROOF, 'is_printable', false)(report);
  expect(findLine(unprinted, { ...ROOF, line: 'D' })?.is_printable).toBe(false);
  expect(looks(unprinted).isGrey).toBe(false);
  expect(looks(setSwitch(ROOF, 'is_completed', false)(unprinted))).toMatchObject({
    percentage: 0,
    isGrey: true,
  });
  expect(looks(home(category('Roof'))).percentage).toBe(0);
});

test.each([
  ['a category', {}, 0, false, 'color complete delete duplicate print rename reorder'],
  ["a state form's line", { is_texas: 1 }, 0, true, 'color complete delete duplicate rename reorder'],
  ['Inspection Details', {}, 1, false, 'delete rename reorder'],
  ['a line of Inspection Details', {}, 1, true, 'delete duplicate rename reorder'],
  ['additional information', {}, 2, false, 'color delete duplicate print rename reorder'],
  ["a form's category", { is_pdf_template: 1 }, 0, false, 'color'],
])('the options of %s', (_, ofTemplate, kind, isLine, rows) => {
  const options = optionsFor(
    template('Home', [], ofTemplate),
    category('Roof', [], { is_inspection_details: kind }),
    isLine ? line('Vent') : undefined,
  );
  expect(
    Object.entries(options)
      .flatMap(([name, option]) => (option ? [name] : []))
      .sort()
      .join(' '),
  ).toBe(rows);
});

test('a reorder keeps what came meanwhile, and a row that was not drawn keeps its place', () => {
  const keys = withUndrawn(['A', 'Inspection Details', 'B', 'C'], ['B', 'C', 'A']);
  const pulled = home(
    category('A'),
    details(),
    category('B', [line('Answer')]),
    category('C'),
    category('D', [], { is_deleted: 1 }),
    category('E'),
  );
  const after = categoriesOf(reorderCategories({ Home: keys, Gone: ['x'] })(pulled));
  expect(listed(after)).toEqual(['0 B', '1 Inspection Details', '2 C', '3 A', '4 E', '5 D']);
  expect(after[0]?.lines).toHaveLength(1);
});

test("the indicator editor's edits are laid over a list that a pull has changed", () => {
  const flag = (guid: string, color_code = '#000000') => ({
    guid,
    name: guid,
    color_code,
    updated_at: OLD_STAMP,
  });
  const pulled = reportOf([], { inspectorFlagList: [flag('a', '#FF0000'), flag('b'), flag('theirs')] });
  const mine = newIndicator(pulled, 'Mine', '#00D304');
  const save = saveIndicators({
    added: [mine],
    changed: { a: { name: 'Renamed' }, b: { is_deleted: 1 } },
    order: [mine.guid, 'a'],
  });
  expect(save(save(pulled)).inspectorFlagList).toMatchObject([
    { name: 'Mine', order: 1 },
    { name: 'Renamed', color_code: '#FF0000', order: 2 },
    { name: 'theirs', order: 3 },
    { name: 'b', is_deleted: 1, order: 4 },
  ]);
  expect(edited(pulled, saveIndicators({ added: [], changed: {} }))).toBe(pulled);
});
