/*
 * Merges pairs of small reports and checks one list of the result at a time. A row of `CASES`
 * names a list and gives the local nodes, the service's nodes and what must come out; `LISTS`
 * tells where in a report that list hangs. `reportWith` builds a report around the nodes, and
 * `listIn` goes the same way down to read the merged list. The tests after the table cover what a
 * single list cannot show: which objects stay the same, how removals are remembered and which of
 * the report's own fields are taken.
 */
import { expect, it } from 'vitest';
import {
  category,
  comment,
  control,
  line,
  OLD_STAMP,
  photo,
  reportOf,
  SHINGLES,
  sampleReport,
  template,
} from '../../tests/support/sampleReport';
import { changeLine } from './change';
import { findCategory, findLine, findTemplate } from './find';
import { MergeInspectionTemplateData } from './merge';
import { type AnyNode, type KindName, nodesOf, withNodes } from './nodeKinds';
import type { Report } from './types';

/**
 * These two stamps lie on both sides of `OLD_STAMP`, which `node` and `value` write. A row that
 * adds neither to them therefore tests a tie.
 */
const later = { updated_at: '2021-01-01 10:00:00' };
const earlier = { updated_at: '2019-01-01 10:00:00' };
const online = { online: 'online' };

/**
 * The steps from the report down to the owner of a list, with the node to put at each step. An
 * empty way means that the report itself owns the list, as for templates and attachments.
 */
type Way = [kind: KindName, node: object][];
const HOME: Way = [['template', template('Home')]];
const STORY: Way = [['template', template('Story', [], { is_narrative_template: 1 })]];
const FORM: Way = [['template', template('Form', [], { is_pdf_template: 1 })]];
const TO_LINE: Way = [
  ['category', category('Roof')],
  ['line', line('Shingles')],
];
/**
 * Leads to the line Shingles in the category Roof of Home. The row for lines takes just the first
 * two steps, because there the owner is the category.
 */
const LINE = [...HOME, ...TO_LINE];

/** For each list of the table: the way from the report to its owner, and its kind. */
const LISTS = {
  templates: [[], 'template'],
  categories: [HOME, 'category'],
  lines: [LINE.slice(0, 2), 'line'],
  controls: [LINE, 'lineControl'],
  options: [[...LINE, ['lineControl', control('Description')]], 'option'],
  media: [[...LINE, ['lineControl', control('Media')]], 'media'],
  comments: [LINE, 'comment'],
  'narrative comments': [[...STORY, ...TO_LINE], 'comment'],
  'comment controls': [[...LINE, ['comment', comment('Moss')]], 'commentControl'],
  'form values': [FORM, 'pdfValue'],
  indicators: [[], 'flag'],
  'library files': [[], 'libraryFile'],
  attachments: [[], 'attachment'],
  cover: [[], 'cover'],
} satisfies Record<string, [Way, KindName]>;

/**
 * Both sides of a merge are built with the same way, so their owners match and the merge goes down
 * to the tested list.
 */
function reportWith([way, kind]: [Way, KindName], nodes: object[]): Report {
  // Goes down one step per call and fills from the inside out: for `categories`, Home gets the
  // row's nodes and the report gets Home. The owners in `LISTS` serve many rows, so this relies on
  // `withNodes` giving a new owner instead of writing into the old one.
  const fill = (owner: object, [step, ...rest]: Way): AnyNode =>
    step
      ? withNodes(owner as AnyNode, step[0], [fill(step[1], rest)])
      : withNodes(owner as AnyNode, kind, nodes as AnyNode[]);
  return fill(reportOf([]), way) as unknown as Report;
}

function listIn([way, kind]: [Way, KindName], report: Report): AnyNode[] {
  // The first node of a step is enough, since `reportWith` puts one there on both sides and the
  // merge joins the two.
  const owner = way.reduce((node, [step]) => nodesOf(node, step)[0] as AnyNode, report as unknown as AnyNode);
  return nodesOf(owner, kind);
}

/**
 * Freezes a value in depth and returns that same value. Writing to a frozen object throws in a
 * module, so a merge that changes one of its inputs fails at once instead of spoiling a later
 * check.
 */
function frozen<T>(value: T): T {
  if (value && typeof value === 'object') Object.values(Object.freeze(value)).forEach(frozen);
  return value;
}

/**
 * `more` is spread last, so a row can replace the stamp, for example with `later`.
 */
const node = (uuid: string, more: object = {}) => ({ uuid, updated_at: OLD_STAMP, ...more });
/**
 * Builds the least that a row has to expect: `ids('order', 1, 2)` gives two objects with the
 * orders 1 and 2, and says nothing of their other fields.
 */
const ids = (field: string, ...values: unknown[]) => values.map((value) => ({ [field]: value }));
/**
 * Values of a form have no uuid here; `merge_id` is what tells one from another.
 */
const value = (merge_id: string, more: object) => ({ merge_id, updated_at: OLD_STAMP, ...more });
/**
 * A nameplate has its photo under `image` in `data`, where a media control has a list of photos.
 */
const plate = (image: object, more: object = {}) => control('Nameplate', { data: { image }, ...more });

// biome-ignore format: one case a row
const CASES: [list: keyof typeof LISTS, what: string, local: object[], server: object[], merged: object[]][] = [
  ['templates', 'new ones go to their place', [template('A'), template('B'), template('Own')], ['C', 'A', 'D', 'B'].map((guid) => template(guid)), ids('name', 'C', 'A', 'D', 'B', 'Own')],
  ['templates', 'are sorted by their order', [template('A', [], { order: 1 }), template('B', [], { order: 2 })], [template('A', [], { order: 3 })], ids('name', 'B', 'A')],
  ['templates', "one made offline does not get another's content for its id", [template('Offline', [], { template_id: 5 }), template('B')], [template('B', [category('Roof')], { template_id: 5 })], [{ name: 'Offline', categories: [] }, { template_id: 5, categories: [{ uuid: 'Roof' }] }]],
  ['templates', 'match by id where a guid is missing', [template('', [], { template_id: '5' })], [template('A', [], { template_id: 5 })], [{ template_guid: 'A' }]],
  ['templates', 'a removal is taken unless it is older', [template('A'), template('B'), template('C', [], { updated_at: undefined })], [template('A', [], { is_deleted: 1 }), template('B', [], { is_deleted: 1, ...earlier }), template('C', [], { is_deleted: 1, ...earlier })], [{ is_deleted: 1 }, { is_deleted: 0, updated_at: OLD_STAMP }, { is_deleted: 1, ...earlier }]],
  ['templates', "a form is the service's, with its own categories where none come", [template('F', [], { is_pdf_template: 1, pdf_categories: [category('General')], pdf_data: [value('own', {})] })], [template('F', [], { is_pdf_template: 1, is_texas: 1, pdf_data: [value('new', {})] })], [{ is_texas: 1, pdf_categories: [{ uuid: 'General' }], pdf_data: ids('merge_id', 'own', 'new') }]],
  ['indicators', 'a new order shows', [node('a', { guid: 'a', order: 1 }), node('b', { guid: 'b', order: 2 })], [node('a', { guid: 'a', order: 3, updated_at: '2099-01-01 10:00:00' })], [{ guid: 'b' }, { guid: 'a' }]],
  ['categories', 'the service wins a tie, but only with the named fields', [node('a', { prompt: 'own', optional: 0, inspector_flagging_guids: ['x'] })], [node('a', { prompt: 'theirs', optional: 1 })], [{ prompt: 'theirs', optional: 0, inspector_flagging_guids: [] }]],
  ['categories', 'one without a stamp keeps its fields and gets its lines', [{ uuid: 'a', prompt: 'own' }], [category('a', [line('new')])], [{ prompt: 'own', lines: [{ uuid: 'new' }] }]],
  ['categories', 'are sorted, and stand once', [node('a', { order: 2 }), node('a', { order: 3 })], [node('b', { order: 1 })], ids('order', 1, 2)],
  ['lines', 'a new one moves to its order', [node('a', { order: 1 })], [node('b', { order: 0 })], ids('uuid', 'b', 'a')],
  ['lines', 'stay unsorted when two share an order', [node('a', { order: 1 }), node('b', { order: 1 })], [node('c', { order: 0 })], ids('uuid', 'a', 'b', 'c')],
  ['lines', 'a later local edit stays', [node('a', { prompt: 'own', ...later })], [node('a', { prompt: 'theirs' })], [{ prompt: 'own' }]],
  ['controls', 'the device wins a tie; a later one gives all', [control('Rating', { data: ['own'] }), control('Location')], [control('TextBox'), control('Rating', { data: ['theirs'] }), control('Location', { data: ['Roof'], is_deleted: 1, ...later })], [{ type: 'TextBox' }, { data: ['own'] }, { data: ['Roof'], is_deleted: 1, ...later }]],
  ['controls', 'a later one of an unknown type gives all', [control('Meter', { data: { a: 1 } })], [control('Meter', { data: { b: [2] }, ...later })], [{ data: { b: [2] }, ...later }]],
  ['controls', 'a later option brings the answer', [control('CheckBox', { values: [{ ...node('a'), value: 'a' }] })], [control('CheckBox', { data: ['a'], values: [{ ...node('a', later), value: 'a', is_selected: true }] })], [{ data: ['a'], values: [{ is_selected: true }] }]],
  ['controls', "a nameplate's photo comes online", [plate(photo('a'))], [plate(photo('a', online))], [{ data: { image: online } }]],
  ['controls', "of two nameplates of one second the service's stands on every device", [control('Nameplate', { data: { serialNumber: 'own' } })], [control('Nameplate', { data: { serialNumber: 'theirs' } })], [{ data: { serialNumber: 'theirs' } }]],
  ['options', "are the service's", [node('A'), node('B'), node('C', { value: 'own' })], [node('D'), node('C', { value: 'theirs' })], [{ uuid: 'D' }, { value: 'theirs' }]],
  ['options', 'without a uuid match by their text', [{ value: 'A' }, { value: 'B' }], [{ value: 'B' }, { value: 'A' }], ids('value', 'A', 'B')],
  ['options', "a colleague's new order arrives beside a tick of this device", [node('A', { is_selected: true, ...later }), node('B')], [node('A', { is_selected: true, order: '2', ...later }), node('B', { order: '1', ...later })], ids('uuid', 'B', 'A')],
  ['media', 'an upload replaces all but an edited photo', [photo('a', later), photo('b', { edited: true }), photo('own')], [photo('a', online), photo('b', online)], ids('online', 'online', 'offline', 'offline')],
  ['media', 'that two people have moved in one second stand as at the service', [photo('a', { order: 0 }), photo('b', { order: 1 })], [photo('b', { order: 0 }), photo('a', { order: 1 })], ids('id', 'b', 'a')],
  ['media', 'are sorted', [photo('a', { order: 1 }), photo('b', { order: 2 })], [photo('a', { order: 3, ...later })], ids('id', 'b', 'a')],
  ['comments', 'a later one gives its fields and merges its controls', [node('a', { own: 1, comment_input_controls: [control('Rating')] })], [node('a', { prompt: 'theirs', comment_input_controls: [control('Media')], ...later })], [{ own: 1, prompt: 'theirs', comment_input_controls: ids('type', 'Media', 'Rating') }]],
  ['narrative comments', 'the last chosen stands first', [node('none', { order: 0 }), node('a', { order: 1, is_selected_updated_at: OLD_STAMP })], [node('b', { order: 2, is_selected_updated_at: later.updated_at })], ids('uuid', 'b', 'a', 'none')],
  ['comment controls', 'a known uuid under another type is left out', [control('Rating', { uuid: 'a', data: [1] })], [control('Media', { uuid: 'a', data: [photo('p')], ...later })], [{ type: 'Rating', data: [1] }]],
  ['comment controls', 'a later "Media" control keeps the local photos', [control('Media', { data: [photo('own')] })], [control('Media', { data: [photo('new')], ...later })], [{ data: ids('id', 'new', 'own'), ...later }]],
  ['form values', 'a later one is taken, but photos are merged', [value('a', { value: 1 }), value('b', { value: 1 }), value('c', { type: 'MediaUploader', value: [photo('own')] })], [value('a', { value: 2 }), value('b', { value: 2, ...later }), value('c', { type: 'MediaUploader', value: [photo('new')], ...later })], ids('value', 1, 2, ids('id', 'new', 'own'))],
  ['indicators', 'new ones are appended', [{ guid: 'a', name: 'own', ...earlier }], [{ guid: 'b', name: 'new' }, { guid: 'a', name: 'theirs', ...later }], ids('name', 'theirs', 'new')],
  ['library files', "the service's `edited` decides", [photo('a', { edited: true, ...later }), photo('b')], [photo('a', online), photo('b', { edited: true, ...online })], ids('online', 'online', 'offline')],
  ['attachments', 'stay when none come', [photo('a')], [], ids('id', 'a')],
  ['cover', 'is one node whatever its id', [photo('a')], [photo('b', later)], ids('id', 'b')],
  ['cover', 'is cleared by null', [photo('a', later)], [], []],
];

// The first row shows how new nodes find their place. The device has A, B, Own and the service C,
// A, D, B. C is new at index 0, which gives C, A, B, Own. A is known and stays. D is new at index
// 2, which gives C, A, D, B, Own, and B is known again. Own is not at the service and keeps its
// place at the end.
it.each(CASES)('%s: %s', (name, _, local, server, expected) => {
  const list = LISTS[name];
  const copy = frozen(reportWith(list, server));
  const merged = MergeInspectionTemplateData(frozen(reportWith(list, local)), copy);
  // The match ignores fields that a row does not name, but a list must have the same length and
  // order. In the row where two lines share order 1, the service sends c alone, so `asGiven` finds
  // no place for a and b and returns the list as it is: a, b, c is expected, although c has order
  // 0.
  expect(listIn(list, merged)).toMatchObject(expected);
  // The same answer may come again, so a second merge must change nothing. The clone has equal
  // values in new objects, and `toBe` asks for the very same report: a merge that copies without
  // need, or that moves nodes back and forth, fails here.
  expect(MergeInspectionTemplateData(merged, structuredClone(copy))).toBe(merged);
});

it('copies only the path to a change, and nothing without one', () => {
  const local = sampleReport({ cover_photo: photo('cover') });
  expect(MergeInspectionTemplateData(local, structuredClone(local))).toBe(local);
  // An answer without templates removes none of the local ones, and a later `publish_date` alone
  // makes no new report.
  expect(MergeInspectionTemplateData(local, reportOf([], { publish_date: later.updated_at }))).toBe(local);

  // The change is made in a clone, so no object of the service's report is shared with `local`.
  // That lets the `toBe` checks below prove that the untouched parts are the local ones. The later
  // stamp puts the service's line before the local one.
  const renamed = changeLine(SHINGLES, (old) => ({ ...old, prompt: 'Tiles', ...later }));
  const merged = MergeInspectionTemplateData(local, renamed(structuredClone(local)));
  expect(findLine(merged, SHINGLES)?.prompt).toBe('Tiles');
  // The line itself is a new object, but the comments below it did not change and are taken over
  // without a copy.
  expect(findLine(merged, SHINGLES)?.comments).toBe(findLine(local, SHINGLES)?.comments);
  const attic = { template: 'Home', category: 'Attic' };
  // The category beside the changed one and the other template are off the path from the report to
  // the line, so they stay the same objects.
  expect(findCategory(merged, attic)).toBe(findCategory(local, attic));
  expect(findTemplate(merged, { template: 'Form' })).toBe(findTemplate(local, { template: 'Form' }));
});

it('remembers a removal that later answers do not repeat, until the template comes again', () => {
  const deletedInspectionTemplates = [{ template_guid: 'A' }];
  const local = reportOf([], { deletedInspectionTemplates });
  // An empty list of removals does not clear the local one; the device keeps A as removed.
  expect(MergeInspectionTemplateData(local, reportOf([], { deletedInspectionTemplates: [] }))).toBe(local);
  // The entry for A has to leave the list during the merge, because the templates named in it are
  // dropped from the result at the end.
  expect(MergeInspectionTemplateData(local, reportOf([template('A')]))).toMatchObject({
    inspectiontemplates: [{ name: 'A' }],
    deletedInspectionTemplates: [],
  });
});

it("takes the report's own fields, and drops templates that were removed for good", () => {
  const local = reportOf([template('A'), template('B')], { bucket_url: 'own/', order_id: 1 });
  // The copy names A and C both as templates and as removed, and here the removal wins. A was
  // known to the device and C is new to it, yet both are missing from the result, which leaves B.
  const deletedInspectionTemplates = [{ template_guid: 'A' }, { template_guid: 'C' }];
  const copy = reportOf([template('A'), template('C')], {
    deletedInspectionTemplates,
    status: 6,
    bucket_url: null,
    order_id: 2,
  });
  const merged = MergeInspectionTemplateData(local, copy);
  // The status is taken from the copy, a null does not clear `bucket_url`, and the local
  // `order_id` stays 1 although 2 has come.
  expect(merged).toMatchObject({
    inspectiontemplates: [{ name: 'B' }],
    status: 6,
    bucket_url: 'own/',
    order_id: 1,
  });
  // The copy still holds A and C, so they are merged in and dropped once more. The result then
  // equals the first one, and that object itself is returned.
  expect(MergeInspectionTemplateData(merged, copy)).toBe(merged);
  expect(() => MergeInspectionTemplateData(local, { ...copy, guid: 'another' })).toThrow();
});
