/*
 * Places photos at the spots of a report that can hold them and checks what is stored and what
 * screens would read back. The tests build a change, mostly by chaining several with `inTurn`, and
 * apply it to a sample report. Steps run in the order given, so a later one works on what the
 * earlier ones left. `storedMedia` shows deleted items too, `mediaOf` leaves them out.
 */
import { expect, test } from 'vitest';
import { photo, SHINGLES, sampleReport } from '../../../tests/support/sampleReport';
import { changeControl, changeLine, inTurn } from '../change';
import { findControl, findPdfValue } from '../find';
import { deleteMedia, mediaOf, orderMedia, placeMedia } from './items';
import { hasTarget, type MediaTarget, storedMedia } from './targets';

const FORM = { template: 'Form', category: 'General' };
const LINE: MediaTarget = { type: 'details', at: SHINGLES };
const COMMENT: MediaTarget = { type: 'comment', at: { ...SHINGLES, comment: 'Moss' } };
const NAMEPLATE: MediaTarget = { type: 'nameplate', at: SHINGLES };
const PHOTOS: MediaTarget = {
  type: 'pdf',
  at: FORM,
  element: { merge_id: 'photos', type: 'MediaUploader', label: 'Evidence', orderArray: '3.2' },
};
const SIGNATURE: MediaTarget = { type: 'sign', at: FORM, element: { merge_id: 'signed', type: 'Signature' } };

const ids = (items: { id: string }[]) => items.map(({ id }) => id).join('');

test('each target holds its own items, and a single one only the newest', () => {
  const targets: [MediaTarget, string][] = [
    [LINE, 'ab'],
    [COMMENT, 'ab'],
    [{ type: 'introductory_text_media', at: SHINGLES }, 'ab'],
    [PHOTOS, 'ab'],
    [{ type: 'RML' }, 'ba'],
    [NAMEPLATE, 'b'],
    [{ type: 'cover' }, 'b'],
    [SIGNATURE, 'b'],
  ];
  for (const [target, expected] of targets) {
    // The second `b` has an id that is already there, so it replaces instead of adding: a list
    // goes a, ab, ab, and the library, which grows at the front, a, ba, ba.
    const twice = ['a', 'b', 'b'].map((id) => placeMedia(target, [photo(id)]));
    const report = inTurn(...twice)(sampleReport());
    // Reads every target after each placing, so an item that lands in a neighbour's list fails
    // too. `===` needs the very objects of `targets`.
    expect(targets.map(([each]) => ids(mediaOf(report, each)))).toEqual(
      targets.map(([each]) => (each === target ? expected : '')),
    );
  }
});

test('what holds the items gets the fields that the service expects, and keeps its others', () => {
  // A control with null data must take items like an empty list, and a plate must keep its number
  // beside the photo.
  const report = inTurn(
    changeControl(SHINGLES, { type: 'Media' }, () => ({ data: null })),
    changeControl(SHINGLES, { type: 'Nameplate' }, () => ({ data: { modelNumber: 'M1' } })),
    ...[LINE, NAMEPLATE, PHOTOS, SIGNATURE].map((target) => placeMedia(target, [photo('a')])),
  )(sampleReport());
  expect(ids(mediaOf(report, LINE))).toBe('a');
  expect(findControl(report, SHINGLES, { type: 'Nameplate' })?.data).toMatchObject({ modelNumber: 'M1' });
  expect(findPdfValue(report, 'Form', 'photos')).toMatchObject({
    type: 'MediaUploader',
    template_id: 'id-Form',
    category_id: 'General',
    element_label: 'Evidence',
    order: '3.2',
  });
  // `typeOfSign` comes from the defaults of the "sign" target.
  expect(findPdfValue(report, 'Form', 'signed')?.value).toMatchObject({ id: 'a', typeOfSign: 'photo' });
});

test('a reorder keeps deleted items and one that came meanwhile', () => {
  const report = inTurn(
    placeMedia(
      LINE,
      ['a', 'b', 'c', 'd'].map((id) => photo(id)),
    ),
    deleteMedia(LINE, ['b']),
    orderMedia(LINE, ['c', 'a']),
  )(sampleReport());
  // `c` and `a` are named and get 0 and 1, the unnamed `d` follows with 2, and the deleted `b`
  // ends at 3.
  expect(storedMedia(report, LINE).map(({ id, order }) => `${id}${order}`)).toEqual(['c0', 'a1', 'd2', 'b3']);
  expect(ids(mediaOf(report, LINE))).toBe('cad');
});

test('items without an order keep their places, and a form keeps its stored order', () => {
  const items = [photo('a', { order: 1 }), photo('b'), photo('c', { order: 0 }), photo('d')];
  const report = inTurn(placeMedia(LINE, items), placeMedia(PHOTOS, items))(sampleReport());
  // Only `a` and `c` have an order, so they swap between the first and third places.
  expect(ids(mediaOf(report, LINE))).toBe('cbad');
  expect(ids(mediaOf(report, PHOTOS))).toBe('abcd');
});

test('a target below a deleted node is gone', () => {
  const report = changeLine(SHINGLES, (line) => ({ ...line, is_deleted: 1 }))(sampleReport());
  // A form target depends on its template alone, a comment also on its line.
  expect([LINE, COMMENT, PHOTOS].map((target) => hasTarget(report, target))).toEqual([false, false, true]);
});
