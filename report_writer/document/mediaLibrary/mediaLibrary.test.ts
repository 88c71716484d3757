/*
 * Checks the media library on small reports: what is listed and counted, how entries are filtered,
 * and what placing a copy or deleting a file does to the uses. A test starts from a sample report,
 * fills places by a chain of changes and reads the result as short texts. In the texts of `codes`
 * the number comes from `is_deleted_from_rml`: 1 stands for a deleted original, 2 for a deleted
 * edit and 3 for both.
 */
import { expect, test } from 'vitest';
import {
  DECK,
  GUTTERS,
  INSULATION,
  photo,
  SHINGLES,
  sampleReport,
} from '../../../tests/support/sampleReport';
import { type Change, changeComment, changeLine, changeTemplate, inTurn } from '../change';
import { placeMedia } from '../media/items';
import type { MediaTarget } from '../media/targets';
import type { MediaItem, Report, ReportMediaLibraryFile } from '../types';
import { copyOf, deleteMediaFile, placeCopies } from './changes';
import { deleteListOf, type LibraryEntry, libraryOf } from './entries';
import { filtered, type LibraryFilter, uploadersOf } from './filters';
import { usesOf } from './uses';

const ROOF: MediaTarget = { type: 'details', at: SHINGLES };
const GUTTER: MediaTarget = { type: 'details', at: GUTTERS };
const ATTIC: MediaTarget = { type: 'details', at: INSULATION };
const PLATE: MediaTarget = { type: 'nameplate', at: INSULATION };
const COMMENT: MediaTarget = { type: 'comment', at: { ...SHINGLES, comment: 'Moss' } };
const INTRO: MediaTarget = { type: 'introductory_text_media', at: { template: 'Home', category: 'Roof' } };
const STORY: MediaTarget = { type: 'details', at: DECK };
const FORM: MediaTarget = {
  type: 'pdf',
  at: { template: 'Form', category: 'General' },
  element: { merge_id: 'photos', type: 'MediaUploader' },
};

/** As the service gives it. */
const FILE: ReportMediaLibraryFile = {
  uuid: 'wall',
  name: 'wall.jpg',
  media_type: 'image/jpeg',
  online_url: 'up/wall.jpg',
  thumbnail_url: 'up/small.jpg',
};
const plain = (id: string, more?: Partial<MediaItem>) =>
  photo(id, { uuid: 'wall', name: 'wall.jpg', ...more });
/**
 * An edit has the file's uuid but a name of its own. Where a test gives no library files,
 * `orginName` is the one mention of wall.jpg, and the library still lists the original from it.
 */
const marked = (id: string, more?: Partial<MediaItem>) =>
  photo(id, { uuid: 'wall', edited: true, orginName: 'wall.jpg', ...more });
const at = (target: MediaTarget, ...items: MediaItem[]) => placeMedia(target, items);
/**
 * Sets the flag alone and leaves `is_deleted_from_rml` as it was, so the node is deleted in its
 * place but not from the library.
 */
const gone = <Node>(node: Node) => ({ ...node, is_deleted: 1 });

const reportWith = (files: ReportMediaLibraryFile[], ...changes: Change[]) =>
  inTurn(...changes)(sampleReport({ report_media_library_files: files }));
const names = (entries: LibraryEntry[]) => entries.map(({ item }) => item.name);
/**
 * The name must be in the delete list of this very report. A photo that stands only in an
 * introduction, without a library file, is not there.
 */
const entryNamed = (report: Report, name: string) =>
  deleteListOf(report).find(({ item }) => item.name === name) as LibraryEntry;
const without = (report: Report, name: string) => deleteMediaFile(entryNamed(report, name))(report);
/** Each use with its code; "-" marks a deleted one. */
const codes = (report: Report) =>
  usesOf(report)
    .map(({ item }) => `${item.is_deleted ? '-' : ''}${item.id}${item.is_deleted_from_rml ?? 0}`)
    .join(' ');

// A deletion inside the report lowers the count but does not take the entry away: wall.jpg in a
// kept and in a deleted line gives 1. The last four rows use their index as the code: with 0 both
// the original and the edit are listed, with 1 the edit, with 2 the original and with 3 nothing.
test.each<[string, Report, string[]]>([
  [
    'every kind of place',
    reportWith([FILE], ...[ROOF, PLATE, COMMENT, INTRO, FORM].map((to) => at(to, plain('a')))),
    ['wall.jpg 5'],
  ],
  [
    'a use in a deleted line, also when it is not the first',
    reportWith([FILE], at(ROOF, plain('a')), at(GUTTER, plain('b')), changeLine(GUTTERS, gone)),
    ['wall.jpg 1'],
  ],
  [
    'a deleted comment, nameplate picture, edit and template',
    reportWith(
      [],
      at(COMMENT, photo('a')),
      changeComment(COMMENT.at, gone),
      at(PLATE, gone(photo('b'))),
      at(ROOF, gone(marked('c'))),
      at(STORY, photo('d')),
      changeTemplate(DECK, gone),
    ),
    ['wall.jpg 0', 'c.jpg 0', 'a.jpg 0', 'b.jpg 0', 'd.jpg 0'],
  ],
  [
    'a line without the flag',
    reportWith(
      [],
      at(ROOF, photo('a')),
      changeLine(SHINGLES, (line) => ({ ...line, is_deleted: undefined })),
    ),
    ['a.jpg 1'],
  ],
  [
    "the template's pictures, a use without `edited` and a second media of one name",
    reportWith(
      [FILE],
      at(INTRO, photo('a', { onlineUrl: 'x/template-editor/a.jpg' })),
      at(ROOF, photo('b', { edited: undefined }), photo('c', { name: 'wall.jpg' })),
    ),
    ['wall.jpg 0'],
  ],
  ...[['wall.jpg 0', 'a.jpg 1'], ['a.jpg 1'], ['wall.jpg 0'], []].map(
    (listed, code): [string, Report, string[]] => [
      `an edit with code ${code}`,
      reportWith([], at(ROOF, marked('a', { is_deleted_from_rml: code }))),
      listed,
    ],
  ),
])('the grid and its counts: %s', (_, report, listed) => {
  expect(libraryOf(report).map(({ item, times_used }) => `${item.name} ${times_used}`)).toEqual(listed);
});

test("an edit's original is at the service only when it was uploaded, whatever the edit is", () => {
  const originalOf = (more: Partial<MediaItem>) =>
    libraryOf(reportWith([], at(ROOF, marked('a', { OriginlocalUrl: 'file:///here.jpg', ...more }))))[0]
      ?.item;
  // The edit itself is online, yet its original comes out offline, because the state of the edit
  // says nothing about the file it was made from. The local path is taken from `OriginlocalUrl`,
  // not from `OriginUrl`.
  expect(originalOf({ online: 'online', onlineUrl: 'up/a.jpg', OriginUrl: 'file:///old.jpg' })).toMatchObject(
    {
      online: 'offline',
      onlineUrl: '',
      newUrl: 'file:///here.jpg',
    },
  );
  expect(originalOf({ isOriginUploaded: true, OriginUrl: 'up/wall.jpg' })).toMatchObject({
    online: 'online',
    onlineUrl: 'up/wall.jpg',
  });
});

test('filters and sorts', () => {
  // Gives wall.jpg with two uses, the edit a.jpg with one and v.mp4 with none.
  const entries = libraryOf(
    reportWith(
      [
        { ...FILE, created_at: '2024-02-01 10:00:00', uploaded_by: '12' },
        {
          uuid: 'v',
          name: 'v.mp4',
          media_type: 'video/mp4',
          created_at: '2024-03-01 10:00:00',
          uploaded_by: 11,
        },
      ],
      at(ROOF, marked('a', { updated_at: '2024-04-01 10:00:00', uploaded_by: 12, edited_by: 13 })),
      at(GUTTER, plain('b'), plain('c')),
    ),
  );
  // The defaults let everything through, so an expectation shows the effect of just the fields
  // that it names.
  const shown = (filter: Partial<LibraryFilter>) =>
    names(filtered(entries, { kind: 'All', usage: 'All', sort: 'Newest', ...filter })).join(' ');
  expect(shown({})).toBe('a.jpg v.mp4 wall.jpg');
  expect(shown({ sort: 'Oldest', kind: 'Images' })).toBe('wall.jpg a.jpg');
  expect(shown({ sort: 'Most Used', usage: 'Used' })).toBe('wall.jpg a.jpg');
  // The file's uploader is the text '12' and still matches the number 12. The edit belongs to 13,
  // who edited it, and not to 12, who uploaded the photo.
  expect([shown({ usage: 'Unused' }), shown({ usage: 12 }), shown({ usage: 13 })]).toEqual([
    'v.mp4',
    'wall.jpg',
    'a.jpg',
  ]);
  expect([...uploadersOf(entries, 'Videos')]).toEqual([11]);
});

test("a copy shares the file and raises its stored count; a form's emptied value takes it", () => {
  // The form first gets a photo and then has its value set to null, so the copy must be placed
  // where there is no list to add to.
  const before = reportWith([FILE], at(FORM, photo('old')), (report) =>
    changeTemplate(FORM.at, (form) => ({
      ...form,
      pdf_data: form.pdf_data?.map((entry) => ({ ...entry, value: null })),
    }))(report),
  );
  const after = placeCopies(FORM, [copyOf(entryNamed(before, 'wall.jpg'))])(before);
  // `FILE` has no count, so one placed copy raises it from nothing to 1.
  expect(after.report_media_library_files).toEqual([{ ...FILE, times_used: 1 }]);
  expect(after.inspectiontemplates[2]?.pdf_data).toMatchObject([
    {
      category_id: 'General',
      value: [
        {
          ...{ uuid: 'wall', online: 'online', onlineUrl: 'up/wall.jpg', thumbnail: 'up/small.jpg' },
          ...{ filetype: 'image', type: 'image/jpeg', edited: false, isOriginUploaded: true },
        },
      ],
    },
  ]);
});

test('a deletion reaches every place, also in narrative and removed templates', () => {
  const places = [INTRO, ROOF, COMMENT, PLATE, STORY, FORM];
  const before = reportWith(
    [FILE],
    ...places.map((to) => at(to, plain('p'))),
    at(GUTTER, photo('other')),
    changeTemplate(DECK, gone),
  );
  const after = without(before, 'wall.jpg');
  // `usesOf` puts forms last. The photo in the gutters is another one and keeps 0, while the photo
  // in the template that was already deleted is marked like the rest.
  expect(codes(after)).toBe('-p1 -p1 -p1 other0 -p1 -p1 -p1');
  expect(after.report_media_library_files).toMatchObject([{ is_deleted: 1, is_deleted_from_rml: 1 }]);
  expect([names(libraryOf(after)), names(deleteListOf(after))]).toEqual([['other.jpg'], ['other.jpg']]);
  expect(after.inspectiontemplates).toHaveLength(3);
});

test('a file and its edit are deleted one after the other', () => {
  const both = reportWith([FILE], at(ROOF, plain('p')), at(GUTTER, marked('e')));
  // The edit has 1 from now on, as its original is gone, but it stays in use and in the list.
  const editOnly = without(both, 'wall.jpg');
  expect([codes(editOnly), names(deleteListOf(editOnly))]).toEqual(['-p1 e1', ['e.jpg']]);
  const none = without(editOnly, 'e.jpg');
  // The second deletion adds 2 to the 1 that both uses have, which makes 3 and leaves nothing to
  // list.
  expect([codes(none), deleteListOf(none), libraryOf(none)]).toEqual(['-p3 -e3', [], []]);
  // In the other order the plain use takes the 2 without being deleted itself: the code tells what
  // is gone of the file, not whether this use is gone.
  const plainOnly = without(both, 'e.jpg');
  expect([codes(plainOnly), names(libraryOf(plainOnly))]).toEqual(['p2 -e2', ['wall.jpg']]);
});

test('each edit is a version of its own, with the copies that were placed from it', () => {
  const edited = reportWith([], at(ROOF, marked('e')), at(GUTTER, marked('f')));
  // The copy gets an id of its own, so that `codes` can tell it from the edit that it was placed
  // from.
  const report = placeCopies(ATTIC, [{ ...copyOf(entryNamed(edited, 'e.jpg')), id: 'c' }])(edited);
  expect(codes(without(report, 'wall.jpg'))).toBe('e1 f1 c1');
  expect(names(libraryOf(without(report, 'wall.jpg')))).toEqual(['e.jpg', 'f.jpg']);
  // The copy goes with the edit e, while f, another edit of the same original, keeps 0.
  expect(codes(without(report, 'e.jpg'))).toBe('-e2 f0 -c2');
  expect(names(libraryOf(without(report, 'e.jpg')))).toEqual(['wall.jpg', 'f.jpg']);
});

test('a nameplate loses its edit with the original; items without a uuid are not one photo', () => {
  // In a line an edit outlives its original, as e does in the tests above. In a nameplate it is
  // deleted too, still with code 1.
  expect(codes(without(reportWith([FILE], at(PLATE, marked('e'))), 'wall.jpg'))).toBe('-e1');
  // Two missing uuids are equal as values, so a match by uuid alone would delete b together with
  // a.
  const loose = reportWith([], at(ROOF, photo('a', { uuid: undefined }), photo('b', { uuid: undefined })));
  expect(codes(without(loose, 'a.jpg'))).toBe('-a1 b0');
});

test('the delete list begins with what was used last, and leaves introductions out', () => {
  const report = reportWith(
    [{ ...FILE, updated_at: '2019-01-01 10:00:00' }],
    at(INTRO, photo('i')),
    at(ROOF, photo('a'), plain('p', { updated_at: '2021-01-01 10:00:00' })),
    at(GUTTER, photo('b', { updated_at: '2022-01-01 10:00:00' })),
  );
  // The file wall.jpg was changed in 2019, but its use p dates from 2021, and this puts it right
  // after b.jpg of 2022.
  expect(names(deleteListOf(report))).toEqual(['b.jpg', 'wall.jpg', 'a.jpg']);
});
