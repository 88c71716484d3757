/*
 * Applies the changes that a line's editors make to a sample report and reads the result back.
 * Each change is a function from report to report, so a test can chain several, apply one twice or
 * apply it to a report that has moved on. The first tests cover the controls, nameplate and texts
 * of a line or comment. The last two cover the location words, which belong to the template and
 * are merged from the lists before and after editing.
 */
import { expect, test } from 'vitest';
import { GUTTERS, OLD_STAMP, photo, SHINGLES, sampleReport } from '../../../tests/support/sampleReport';
import { type Change, changeComment, changeLine, changeTemplate, inTurn } from '../change';
import { findComment, findControl, findLine, findTemplate } from '../find';
import { placeMedia } from '../media/items';
import type { LocationEntry, Report } from '../types';
import {
  chooseRating,
  chosenRatings,
  clearRating,
  deletePlatePhoto,
  INFORMATION,
  LOCATION,
  NAMEPLATE,
  setCommentDetails,
  setInformation,
  setLocation,
  setPlateNumbers,
} from './answers';
import {
  addWord,
  type LocationWord,
  locationColumns,
  orderWords,
  removeWord,
  updateLocationData,
} from './locations';
import { nameplateOf } from './nameplate';

/**
 * With a comment in the place, the same setters write to that comment's controls instead of the
 * line's.
 */
const MOSS = { ...SHINGLES, comment: 'Moss' };
const after = (...changes: Change[]) => inTurn(...changes)(sampleReport());

test('a missing control is made once, also where the list of controls is missing', () => {
  const report = after(
    changeLine(GUTTERS, (line) => ({ ...line, line_input_controls: undefined })),
    setLocation(GUTTERS, 'Rear'),
    setLocation(GUTTERS, ''),
    setInformation(GUTTERS, '<p>First</p>'),
    setInformation(GUTTERS, '<p>Second</p>'),
    setLocation(MOSS, 'North'),
  );
  // Two controls after four writes show that the later ones reused them. Clearing the location
  // stores an empty text and keeps the control, and `values` still holds the first information
  // text because only a new control gets it.
  expect(findLine(report, GUTTERS)?.line_input_controls).toMatchObject([
    { ...LOCATION, data: [''] },
    { ...INFORMATION, data: ['<p>Second</p>'], values: [{ value: '<p>First</p>' }] },
  ]);
  // The comment's location must not turn up on the line that holds the comment.
  expect([MOSS, SHINGLES].map((at) => findControl(report, at, LOCATION)?.data)).toEqual([
    ['North'],
    undefined,
  ]);
});

test('ratings keep the order of choosing and are removed by name; clearing makes no control', () => {
  const rating = (Name: string, Id: number) => ({ Id, Name, Color: 'red' });
  const both = after(chooseRating(MOSS, rating('B', 2), true), chooseRating(MOSS, rating('A', 1), true));
  expect(chosenRatings(both, MOSS)).toEqual([rating('B', 2), rating('A', 1)]);
  // The Id 9 differs from the stored 2, yet B goes, because only the name is compared.
  expect(chosenRatings(chooseRating(MOSS, rating('B', 9), false)(both), MOSS)).toEqual([rating('A', 1)]);
  expect(chosenRatings(clearRating(MOSS)(both), MOSS)).toEqual([]);
  // The very same report comes back, not an equal copy, so nothing counts as changed.
  expect(clearRating(GUTTERS)(both)).toBe(both);
});

test('a nameplate keeps what was not typed, and its deleted photo gets a new stamp', () => {
  const report = after(
    setPlateNumbers(GUTTERS, { serialNumber: 'S-1' }),
    placeMedia({ type: 'nameplate', at: GUTTERS }, [photo('plate')]),
    setPlateNumbers(GUTTERS, { modelNumber: 'M-2' }),
    deletePlatePhoto(GUTTERS, 'plate'),
  );
  const plate = nameplateOf(findControl(report, GUTTERS, NAMEPLATE));
  // Each write lays only the typed numbers over the plate as it is by then, so the serial number
  // survives both the photo and the second write. The deleted photo stays in place with a mark.
  expect(plate).toMatchObject({
    serialNumber: 'S-1',
    modelNumber: 'M-2',
    image: { id: 'plate', is_deleted: 1 },
  });
  expect(plate.image?.updated_at).not.toBe(OLD_STAMP);
});

test("a nameplate's new photo is later than the old one, also when that is from a clock that is ahead", () => {
  const ahead = '2099-01-01 10:00:00';
  const place = (id: string, updated_at: string) =>
    placeMedia({ type: 'nameplate', at: GUTTERS }, [photo(id, { updated_at })]);
  const imageAfter = (...changes: Change[]) =>
    nameplateOf(findControl(after(...changes), GUTTERS, NAMEPLATE)).image;
  // One second after the stamp that is ahead. The new photo's own stamp and the present time would
  // both be earlier than the old photo's, so neither can be used as it is.
  const later = { updated_at: '2099-01-01 10:00:01' };
  expect(imageAfter(place('old', ahead), place('new', OLD_STAMP))).toMatchObject({ id: 'new', ...later });
  expect(imageAfter(place('old', ahead), deletePlatePhoto(GUTTERS, 'old'))).toMatchObject(later);
});

test('an untouched text stays; a title that was not set by hand is stored empty', () => {
  const derived = changeComment(MOSS, (comment) => ({ ...comment, is_mannual_prompt: 0 }));
  // No title is passed, so ownTitle supplies one, and it gives an empty text while the flag is 0.
  // The flag is then set to 1.
  expect(findComment(after(derived, setCommentDetails(MOSS, {})), MOSS)).toMatchObject({
    prompt: '',
    is_mannual_prompt: 1,
    recommendation: '<p>Moss</p>',
  });
  // An empty text is a typed value and replaces the old one; only undefined falls back to what is
  // stored.
  expect(findComment(after(setCommentDetails(MOSS, { html: '' })), MOSS)).toMatchObject({
    prompt: 'Moss',
    recommendation: '',
  });
});

/** "value column order". */
const entries = (...texts: string[]) =>
  texts.map((text) => {
    // The parts stay strings, which the cast hides, so the sorting has to compare "9" and "10" as
    // numbers.
    const [value, col, order] = text.split(' ');
    return { value, col, order } as LocationEntry;
  });
const withWords = (location_data: LocationEntry[] | undefined) =>
  after(changeTemplate(SHINGLES, (template) => ({ ...template, location_data })));
const listIn = (report: Report) =>
  findTemplate(report, SHINGLES)?.location_data?.map(({ value, col, order }) => `${value} ${col} ${order}`);
/**
 * Plays one editing session on the first column. `before` is fixed when the list is read, so the
 * returned change can be applied to a report that differs from that list.
 */
function firstColumn(list: LocationEntry[] | undefined, next: (words: LocationWord[]) => LocationWord[]) {
  const [before = []] = locationColumns(list);
  return updateLocationData(SHINGLES, { 0: { before, after: next(before) } });
}

test('location words are sorted by number; equal texts stay apart; other columns are kept at the end', () => {
  const list = entries('Far 4 0', 'A 1 10', 'B 1 9', 'A 1 1', 'C 2 0');
  // A word's key is its count among equal texts and the text itself: "0 A" is the A with number 1,
  // "1 A" the one with 10. The new order renumbers the column from 1 to 3.
  const turn = firstColumn(list, (words) => orderWords(words, ['0 B', '1 A', '0 A']));
  expect(listIn(turn(withWords(list)))).toEqual(['B 1 1', 'A 1 2', 'A 1 3', 'C 2 0', 'Far 4 0']);
  const replace = firstColumn(list, (words) => addWord(removeWord(words, '0 B'), 0, 'D'));
  // Without a reordering the old numbers stay. The added word shares the number of the last word
  // left, 10 here, and gets 0 in an empty column.
  expect(listIn(replace(withWords(list)))).toEqual(['A 1 1', 'A 1 10', 'D 1 10', 'C 2 0', 'Far 4 0']);
  expect(listIn(firstColumn(undefined, (words) => addWord(words, 0, 'A'))(withWords(undefined)))).toEqual([
    'A 1 0',
  ]);
});

test("a colleague's words survive the list editor, and a second DONE adds no twin", () => {
  const done = firstColumn(entries('A 1 0', 'B 1 1', 'C 1 2'), (words) =>
    addWord(removeWord(words, '0 A'), 0, 'Mine'),
  );
  // Since the list was opened, B was deleted and two words were added, one of them in another
  // column.
  const meanwhile = withWords(entries('A 1 0', 'C 1 2', 'Theirs 1 3', 'Other 3 0'));
  // A goes because the user removed it, B is not brought back although the user's list still had
  // it, and both new words stay.
  const expected = ['C 1 2', 'Mine 1 2', 'Theirs 1 3', 'Other 3 0'];
  expect(listIn(done(meanwhile))).toEqual(expected);
  expect(listIn(done(done(meanwhile)))).toEqual(expected);
  // With no edited column the same report object is returned.
  expect(updateLocationData(SHINGLES, {})(meanwhile)).toBe(meanwhile);
});
