import { expect, it } from 'vitest';
import {
  comment,
  DECK,
  GUTTERS,
  line,
  OLD_STAMP,
  photo,
  SHINGLES,
  sampleReport,
  template,
  WEATHER,
} from '../../tests/support/sampleReport';
import { setSwitch } from './categories/changes';
import {
  type Change,
  changeCategory,
  changeComment,
  changeControl,
  changeLine,
  changePdfCategory,
  changePdfValue,
  changeTemplate,
  inTurn,
} from './change';
import { findCategory, findControl, findLine, findTemplate } from './find';
import { placeMedia } from './media/items';
import { addNarrativeComment, changeCommentVisibility, takeFromLibrary } from './narrative/changes';
import { formOf, newNarrativeComment } from './narrative/form';
import { type AnyNode, childKinds, type KindName, NODE_KINDS, nodesOf } from './nodeKinds';
import { pieceKey } from './pieces';
import { stampEdit } from './stampEdit';
import type { Report } from './types';

const NOW = '2021-01-01 10:00:00';

/** How the list of stamped nodes shows a node's new stamp: a number is that of the seconds after `OLD_STAMP`. */
const MARKS: Record<string, string> = {
  [NOW]: '',
  '2020-01-01 10:00:01': ' +1',
  '2020-01-01 10:00:02': ' +2',
  '2020-01-01 10:01:00': ' +60',
};

function stamped(node: AnyNode, kind: KindName = 'report'): string[] {
  const name = kind === 'lineControl' ? String(node.type) : NODE_KINDS[kind].identity(node);
  const mark = MARKS[String(node.updated_at)];
  return [
    ...(mark === undefined ? [] : [name + mark]),
    ...childKinds(kind, node).flatMap((child) =>
      nodesOf(node, child).flatMap((each) => stamped(each, child)),
    ),
  ];
}

const media = (...items: object[]) =>
  changeControl(GUTTERS, { type: 'Media' }, () => ({ data: items, updated_at: OLD_STAMP }));
const pick = (at: typeof SHINGLES, type: string) =>
  changeControl(at, { type }, (old) => ({
    values: old?.values?.map((option, index) => (index ? option : { ...option, is_selected: true })),
  }));
const pictures = (...value: object[]) =>
  changePdfValue('Form', 'pictures', (old) => ({
    ...old,
    merge_id: 'pictures',
    type: 'MediaUploader',
    value,
    updated_at: OLD_STAMP,
  }));
const ROT = { ...DECK, comment: 'Rot' };
const FORM = { template: 'Form', category: 'General' };
const ROOF = 'category Home Roof';
const DETAILS = 'category Home Inspection Details';

const OUTSIDE = 'category Story Outside';
const start = inTurn(media(photo('a')), pictures())(sampleReport({ cover_photo: photo('front') }));

it.each<[string, Change, string[], string[]]>([
  ['a new name', changeLine(SHINGLES, (old) => ({ ...old, prompt: 'Tiles' })), ['Shingles'], [ROOF]],
  ['a new order', changeLine(SHINGLES, (old) => ({ ...old, order: 5 })), ['Roof +1', 'Shingles +1'], [ROOF]],
  [
    'a completed category',
    setSwitch({ template: 'Home', category: 'Roof' }, 'is_completed', true),
    ['Roof +1', 'Shingles +1', 'Gutters +1'],
    [ROOF],
  ],
  [
    'a colour, also for a line that is moved at once',
    changeLine(SHINGLES, (old) => ({ ...old, order: 5, inspector_flagging_guids: ['red'] })),
    ['Roof +1', 'Shingles +2'],
    [ROOF],
  ],
  ['an option', pick(SHINGLES, 'Description'), ['Description', 'Asphalt'], [ROOF]],
  ['an answer in the details', pick(WEATHER, 'CheckBox'), ['Weather +1', 'CheckBox', 'Sunny'], [DETAILS]],
  [
    'a new line in the details',
    changeCategory(WEATHER, (old) => ({ ...old, lines: [...(old.lines ?? []), line('Wind')] })),
    ['Inspection Details +1'],
    [DETAILS],
  ],
  ['a new photo', media(photo('a'), photo('b')), ['Media'], [ROOF]],
  ['a deleted photo', media(photo('a', { is_deleted: 1 })), ['Roof +1', 'Media', 'a'], [ROOF]],
  ['a photo that the change leaves out', media(), ['Roof +1', 'Media', 'a'], [ROOF]],
  [
    'a first comment that renumbers the others',
    changeLine(SHINGLES, (old) => ({
      ...old,
      comments: [comment('New', { updated_at: undefined }), ...(old.comments ?? [])].map((one, index) => ({
        ...one,
        order: index + 1,
      })),
    })),
    ['New'],
    [ROOF],
  ],
  [
    'a value in a narrative comment',
    changeComment(ROT, (old) => ({ ...old, comment_text: '<p>Hard boards.</p>' })),
    ['Rot'],
    [OUTSIDE],
  ],
  ['an opened narrative comment', changeCommentVisibility(ROT), ['Outside +1', 'Rot +1'], [OUTSIDE]],
  [
    'a photo in a narrative comment, which selects it',
    placeMedia({ type: 'comment', at: ROT }, [photo('n')]),
    ['Rot +60'],
    [OUTSIDE],
  ],
  [
    'a new narrative comment',
    addNarrativeComment(DECK, newNarrativeComment('Moss', formOf(), false)),
    [],
    [OUTSIDE],
  ],
  ['a comment of the library', takeFromLibrary(DECK, [{ uuid: 'Moss' }]), ['Outside +1'], [OUTSIDE]],
  [
    'introductory media',
    changeCategory(SHINGLES, (old) => ({ ...old, introductory_text_media: [photo('i')] })),
    ['Roof +1'],
    [ROOF],
  ],
  [
    'locations',
    changeTemplate(SHINGLES, (old) => ({
      ...old,
      location_data: [{ value: 'North', col: '1', order: '0' }],
    })),
    ['Home'],
    ['locations Home'],
  ],
  ["a template's name", changeTemplate(SHINGLES, (old) => ({ ...old, name: 'House' })), ['Home'], ['rest']],
  ["a template's id", changeTemplate(SHINGLES, (old) => ({ ...old, template_id: 7 })), [], []],
  [
    'a new template',
    (old) => ({ ...old, inspectiontemplates: [...old.inspectiontemplates, template('Pool')] }),
    [],
    ['rest'],
  ],
  ["a form's photo", pictures(photo('p')), ['pictures'], ['formValues Form']],
  [
    "a form's colour marks",
    changePdfCategory(FORM, (old) => ({ ...old, inspector_flagging_guids: ['red'] })),
    ['General'],
    ['formCategory Form General'],
  ],
  ["a form's elements", changePdfCategory(FORM, (old) => ({ ...old, elements: [] })), ['General'], ['rest']],
  ['another cover', (old) => ({ ...old, cover_photo: photo('back') }), ['cover'], ['cover']],
  ['an attachment', (old) => ({ ...old, attachments: [photo('permit')] }), [], ['attachments']],
  ['the status', (old) => ({ ...old, status: 6 }), [], ['rest']],
  ['the quota', (old) => ({ ...old, limitLeft: 3 }), [], []],
])('%s', (_, change, nodes, pieces) => {
  const edit = stampEdit(start, change(start), NOW);
  expect(edit.report).not.toEqual(start);
  expect(stamped(edit.report as unknown as AnyNode)).toEqual(nodes);
  expect(edit.pieces.map(pieceKey)).toEqual(pieces);
});

it('stamps later than the old stamp on a clock that is behind, and keeps the identity of all it did not alter', () => {
  const renamed = changeLine(SHINGLES, (old) => ({ ...old, prompt: 'Tiles' }))(structuredClone(start));
  const { report } = stampEdit(start, renamed, '2020-01-01 09:59:57');
  expect(findLine(report, SHINGLES)?.updated_at).toBe('2020-01-01 10:00:03');
  expect(findLine(report, GUTTERS)).toBe(findLine(start, GUTTERS));
  expect(findCategory(report, WEATHER)).toBe(findCategory(start, WEATHER));
  expect(findTemplate(report, DECK)).toBe(findTemplate(start, DECK));
  expect(stampEdit(start, structuredClone(start), NOW).report).toBe(start);
});

it('gives the first control of a type the same uuid on two phones, and each additional input its own', () => {
  const uuidOf = (report: Report, at = SHINGLES, type = 'Media') =>
    findControl(changeControl(at, { type }, () => ({}))(report), at, { type })?.uuid;
  expect(uuidOf(sampleReport())).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-8[0-9a-f]{3}-[0-9a-f]{12}$/);
  expect(uuidOf(sampleReport())).toBe(uuidOf(sampleReport()));
  expect(uuidOf(sampleReport())).not.toBe(uuidOf(sampleReport(), { ...SHINGLES, comment: 'Moss' }));
  expect(uuidOf(start, SHINGLES, 'Additional Input')).not.toBe(uuidOf(start, SHINGLES, 'Additional Input'));
});

it('finds a template by its guid after its id has changed, and throws for a node that is gone', () => {
  const synced = changeTemplate(SHINGLES, (old) => ({ ...old, template_id: 99 }))(start);
  expect(findLine(synced, SHINGLES)).toBeDefined();
  expect(() => changeLine({ ...SHINGLES, line: 'Chimney' }, (old) => old)(start)).toThrow('Line not found.');
});
