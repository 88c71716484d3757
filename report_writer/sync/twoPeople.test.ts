/*
 * Plays two people who change the same report without knowing of each other's change, and checks
 * that both changes survive. Each row of the tables gives a starting state, two changes and a
 * function that reads the outcome. `play` runs them between the phone under test and a simulated
 * colleague, whose report goes through the same merge functions, until both have seen the result.
 * The outcome is then compared on the phone, at the service and, for moves, at the colleague.
 */
import { describe, expect, it, vi } from 'vitest';
import { reportPhone, UPDATE } from '../../tests/support/reportPhone';
import { DECK, photo, SHINGLES } from '../../tests/support/sampleReport';
import { setFields, setSwitch } from '../document/categories/changes';
import { reorderCategories, reorderLines } from '../document/categories/reordering';
import { type Change, changeCategory, changeComment, changeControl, inTurn } from '../document/change';
import {
  findCategory,
  findComment,
  findControl,
  findLine,
  findTemplate,
  isDeleted,
  listOf,
} from '../document/find';
import { elementValue, setExpandingBox, setPDFArray } from '../document/forms/values';
import { deletePlatePhoto, NAMEPLATE, type PlateNumbers, setPlateNumbers } from '../document/lines/answers';
import { nameplateOf } from '../document/lines/nameplate';
import {
  AddDescription,
  chooseOption,
  type OptionChange,
  renameOption,
  reorderOptions,
} from '../document/lines/options';
import { changeMedia, deleteMedia, mediaOf, orderMedia, placeMedia } from '../document/media/items';
import { deleteMediaFile } from '../document/mediaLibrary/changes';
import { libraryOf } from '../document/mediaLibrary/entries';
import { MergeInspectionTemplateData } from '../document/merge';
import { mergeAnswers } from '../document/mergeAnswers';
import { changeCommentVisibility } from '../document/narrative/changes';
import { selecting } from '../document/narrative/selecting';
import { stampEdit } from '../document/stampEdit';
import { stampNow } from '../document/stamps';
import type { NarrativeComment, Report } from '../document/types';
import { pullReport } from './pull';
import { SyncSelectedOrder } from './send/sender';

const phone = reportPhone();

const ROOF = { template: 'Home', category: 'Roof' };
const OUTSIDE = { template: 'Story', category: 'Outside' };
const ROT = { ...DECK, comment: 'Rot' };
const PHOTOS = { type: 'details', at: SHINGLES } as const;
const PLATE = { type: 'nameplate', at: SHINGLES } as const;
const DESCRIPTION = { type: 'Description' };

const INTRODUCTION = '<p>Slate, 1920.</p>';
const introduce = (at: typeof ROOF) =>
  changeCategory(at, (old) => ({ ...old, introductory_text: INTRODUCTION }));
/**
 * The readers take the place first and the report second, so that a table row can name the place
 * and `play` can supply the report later.
 */
const introduction = (at: typeof ROOF) => (report: Report) => findCategory(report, at)?.introductory_text;
const colour = setFields(ROOF, { inspector_flagging_guids: ['red'] });

const PHOTO = placeMedia(PHOTOS, [photo('a')]);
/**
 * This and `moveTo` change different fields of the same photo, so a merge that took the newer
 * photo as a whole would lose one of them.
 */
const caption = changeMedia(PHOTOS, 'a', (item) => ({ ...item, description: 'Ridge' }));
const moveTo = (order: number) => changeMedia(PHOTOS, 'a', (item) => ({ ...item, order }));
/**
 * An edited photo that still names its original, which gives the library an entry for each.
 */
const EDITED = placeMedia(PHOTOS, [photo('a', { name: 'edit.jpg', edited: true, orginName: 'a.jpg' })]);
/**
 * Looks up the library when it is applied, not when it is defined, and deletes every entry that is
 * not an edit.
 */
const withdrawOriginal: Change = (report) =>
  inTurn(...libraryOf(report).flatMap((entry) => (entry.isEdit ? [] : [deleteMediaFile(entry)])))(report);
const countPhotos = (report: Report) => mediaOf(report, PHOTOS).length;
const captionOf = (report: Report) => mediaOf(report, PHOTOS)[0]?.description;

/**
 * Writes the text and selects the comment in one change, as `finding` later expects both.
 */
const write = selecting(
  ROT,
  changeComment(ROT, (old) => ({ ...old, comment_text: '<p>Soft.</p>' })),
);
const photograph = placeMedia({ type: 'comment', at: ROT }, [photo('rot')]);
const open = changeCommentVisibility(ROT);
/**
 * Reads the three things that two people may change apart from each other: for example [1,
 * '<p>Soft.</p>', 1] is a selected comment with new text and one photo.
 */
const finding = (report: Report) => {
  const { comment_text, is_selected } = findComment(report, ROT) as NarrativeComment;
  return [is_selected, comment_text, mediaOf(report, { type: 'comment', at: ROT }).length];
};

const options = (change: OptionChange) => AddDescription(SHINGLES, DESCRIPTION, [change]);
/**
 * Sorted, because these cases are about which options are chosen and not about their order.
 */
const published = (report: Report) => listOf(findControl(report, SHINGLES, DESCRIPTION)?.data).toSorted();

/**
 * The time is taken when the change is applied. It so follows the clock of the person who makes
 * the change, which `edit` shifts for the colleague.
 */
const plateWith =
  (id: string): Change =>
  (report) =>
    placeMedia(PLATE, [photo(id, { updated_at: stampNow() })])(report);
const number = (typed: PlateNumbers) => setPlateNumbers(SHINGLES, typed);
/**
 * A deleted photo reads as "deleted" and a plate that never had one as null or undefined, so a
 * photo lost in the merge does not pass for one that was deleted.
 */
const plate = (report: Report) => {
  const { serialNumber, modelNumber, image } = nameplateOf(findControl(report, SHINGLES, NAMEPLATE));
  return [serialNumber, modelNumber, image && (isDeleted(image) ? 'deleted' : image.id)];
};

const NOTES = { type: 'Input/Text', merge_id: 'notes' };
const BOX = { type: 'Layout/ExpandingCheckBox', merge_id: 'found', elements: [NOTES] };
const noteInBox = (text: string) => setPDFArray('Form', NOTES, text);
/**
 * One change that closes the box and opens it again. It touches the box around the note but gives
 * no new text, so the other person's "Termites." has to win over the earlier "None.".
 */
const closeAndOpen = inTurn(setExpandingBox('Form', BOX, false), setExpandingBox('Form', BOX, true));
const notes = (report: Report) => elementValue(report, 'Form', NOTES);

/** As a template brings it. */
const EMPTY_PLATE = changeControl(SHINGLES, NAMEPLATE, () => ({
  data: { serialNumber: '', modelNumber: '', image: null },
}));

/** A number that a colleague has typed on a device whose clock is ahead. */
const plateAhead = changeControl(SHINGLES, NAMEPLATE, () => ({
  data: { serialNumber: 'S-1', modelNumber: null, image: photo('old') },
  updated_at: '2099-01-01 10:00:00',
}));

/**
 * For cases that need no preparation.
 */
const nothing: Change = (report) => report;

// biome-ignore format: one case a row
const CASES: [first: string, second: string, before: Change, first: Change, second: Change, read: (report: Report) => unknown, stays: unknown][] = [
  ['writes an introduction', 'opens a card', nothing, introduce(OUTSIDE), open, introduction(OUTSIDE), INTRODUCTION],
  ['writes an introduction', 'deletes a photo', PHOTO, introduce(ROOF), deleteMedia(PHOTOS, ['a']), introduction(ROOF), INTRODUCTION],
  ['writes an introduction', 'moves lines', nothing, introduce(ROOF), reorderLines(ROOF, ['Gutters', 'Shingles']), introduction(ROOF), INTRODUCTION],
  ['writes an introduction', 'completes the category', nothing, introduce(ROOF), setSwitch(ROOF, 'is_completed', true), introduction(ROOF), INTRODUCTION],
  ['writes an introduction', 'gives the category a colour', nothing, introduce(ROOF), colour, introduction(ROOF), INTRODUCTION],
  ['gives a category a colour', 'completes it', nothing, colour, setSwitch(ROOF, 'is_completed', true), (report) => findCategory(report, ROOF)?.inspector_flagging_guids, ['red']],
  ['renames a line', 'completes it', nothing, setFields(SHINGLES, { prompt: 'Tiles' }), setSwitch(SHINGLES, 'is_completed', true), (report) => findLine(report, SHINGLES)?.prompt, 'Tiles'],
  ['captions a photo', 'moves it', PHOTO, caption, moveTo(2), captionOf, 'Ridge'],
  ['deletes an edited photo', 'takes its original out of the library', EDITED, deleteMedia(PHOTOS, ['a']), withdrawOriginal, countPhotos, 0],
  ['writes in a comment', 'adds a photo to it', nothing, write, photograph, finding, [1, '<p>Soft.</p>', 1]],
  ['adds a photo to a comment', 'opens its card', nothing, photograph, open, finding, [1, '<p>Soft boards.</p>', 1]],
  ['photographs a nameplate', 'types a number', nothing, plateWith('new'), number({ serialNumber: 'S-1' }), plate, ['S-1', null, 'new']],
  ['types a number', 'photographs the nameplate', nothing, number({ serialNumber: 'S-1' }), plateWith('new'), plate, ['S-1', null, 'new']],
  ['photographs a nameplate again', 'empties a number', plateWith('old'), plateWith('new'), number({ modelNumber: '' }), plate, [null, '', 'new']],
  ['photographs a nameplate again, over a number from a clock that is ahead', 'deletes the old photo', plateWith('old'), inTurn(plateAhead, plateWith('new')), deletePlatePhoto(SHINGLES, 'old'), plate, ['S-1', null, 'new']],
  ['types the serial number', 'types the model number', EMPTY_PLATE, number({ serialNumber: 'S-1' }), number({ modelNumber: 'M-2' }), plate, ['S-1', 'M-2', null]],
  ["photographs a template's nameplate", 'types a number', EMPTY_PLATE, plateWith('new'), number({ serialNumber: 'S-1' }), plate, ['S-1', null, 'new']],
  ["deletes a nameplate's photo", 'types a number', plateWith('old'), deletePlatePhoto(SHINGLES, 'old'), number({ modelNumber: 'M-2' }), plate, [null, 'M-2', 'deleted']],
  ['types in a form', 'closes and opens the box around it', inTurn(setExpandingBox('Form', BOX, true), noteInBox('None.')), noteInBox('Termites.'), closeAndOpen, notes, 'Termites.'],
  ['ticks an option', 'moves it', nothing, options(chooseOption('Slate', true)), options(reorderOptions(['Slate', 'Asphalt'])), published, ['Slate']],
  ['renames an option', 'ticks another', options(chooseOption('Slate', true)), options(renameOption('Slate', 'Tiles')), options(chooseOption('Asphalt', true)), published, ['Asphalt', 'Tiles']],
];

const GUTTERS_NAME = setFields({ ...ROOF, line: 'Gutters' }, { prompt: 'Downspouts' });
/**
 * The explicit order gives both people the same numbered positions to start from; the moves in the
 * table then differ from a known a, b, c.
 */
const THREE_PHOTOS = inTurn(
  placeMedia(PHOTOS, [photo('a'), photo('b'), photo('c')]),
  orderMedia(PHOTOS, ['a', 'b', 'c']),
);
/**
 * These three read only ids, in the order shown, since the cases in `MOVES` compare orders.
 */
const lines = (report: Report) => findCategory(report, ROOF)?.lines?.map(({ uuid }) => uuid);
const categories = (report: Report) => findTemplate(report, ROOF)?.categories?.map(({ uuid }) => uuid);
const photos = (report: Report) => mediaOf(report, PHOTOS).map(({ id }) => id);

// biome-ignore format: one case a row
const MOVES: [first: string, second: string, before: Change, first: Change, second: Change, read: (report: Report) => unknown][] = [
  ['renames a line', 'moves it', nothing, GUTTERS_NAME, reorderLines(ROOF, ['Gutters', 'Shingles']), lines],
  ['moves a category', 'moves another', nothing, reorderCategories({ Home: ['Roof', 'Inspection Details', 'Attic'] }), reorderCategories({ Home: ['Attic', 'Inspection Details', 'Roof'] }), categories],
  ['captions a photo', 'moves it', THREE_PHOTOS, caption, orderMedia(PHOTOS, ['b', 'c', 'a']), photos],
  ['moves a photo', 'moves another', THREE_PHOTOS, orderMedia(PHOTOS, ['b', 'a', 'c']), orderMedia(PHOTOS, ['c', 'a', 'b']), photos],
];

/** A colleague's phone, as far as its report goes. */
function colleagueWith(report: Report) {
  // Hands the colleague's entire report to the service directly, without the sender of the phone
  // under test.
  const send = () => phone.services.actOnReports(UPDATE, report);
  return {
    send,
    // A function, because `edit` and `pull` replace the variable; a plain property would keep
    // giving the first version.
    report: () => report,
    edit(change: Change, seconds: number) {
      // Only `Date` is faked, so timers go on working. The edit runs without an await before the
      // real clock returns, so no other code sees the shifted time.
      vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + seconds * 1000 });
      report = stampEdit(report, change(report), stampNow()).report;
      vi.useRealTimers();
    },
    // Merges the service's copy into the colleague's report, then lets `mergeAnswers` restore what
    // that merge has left out. If this gives another object, the service lacks something, and the
    // result is sent back.
    async pull() {
      const copy = await phone.there();
      const merged = MergeInspectionTemplateData(report, copy);
      report = stampEdit(merged, mergeAnswers(report, copy)(merged), '').report;
      if (report !== merged) await send();
    },
  };
}

/** Neither knew of the other's change. The one who was offline sends last. */
describe.each([
  ['the inspector', 'a colleague'],
  ['the inspector', 'the inspector'],
  ['a colleague', 'the inspector'],
  ['a colleague', 'a colleague'],
])('%s is the first, and %s sends last', (writesFirst, sendsLast) => {
  // Gives both people the same start, lets each make one change unseen by the other, and then
  // exchanges reports until nothing is left to pass on. The order of sending is independent of the
  // order of writing.
  async function play(before: Change, first: Change, second: Change) {
    const colleague = colleagueWith(await phone.there());
    // An hour back, so the starting state is older than both changes.
    colleague.edit(before, -3600);
    await colleague.send();
    // Without this pull the phone would not hold the starting state, and its own change would be
    // made on another report.
    await pullReport(phone.guid);

    const isFirst = writesFirst === 'the inspector';
    // The phone edits at the real time and the colleague a minute away from it. If the inspector
    // writes first, the colleague makes the second change at +60 seconds; otherwise the first at
    // -60.
    colleague.edit(isFirst ? second : first, isFirst ? 60 : -60);
    // Sent before the phone's edit but not pulled, so the inspector still writes without knowing
    // of it.
    if (sendsLast === 'the inspector') await colleague.send();
    await phone.edit(isFirst ? first : second);
    await SyncSelectedOrder(phone.guid);
    if (sendsLast === 'a colleague') await colleague.send();

    // The phone takes in the colleague's change and sends what the merge restored. The colleague
    // does the same, and the last pull brings the phone anything that the colleague sent in that
    // step.
    await pullReport(phone.guid);
    await SyncSelectedOrder(phone.guid);
    await colleague.pull();
    await pullReport(phone.guid);
    return colleague.report();
  }

  // Runs under all four pairings of who writes first and who sends last. The expected value is the
  // same in each, so neither the clock nor the sending order may decide whether a change survives.
  it.each(CASES)('one %s, the other %s', async (_first, _second, before, first, second, read, stays) => {
    await play(before, first, second);
    expect([read(await phone.here()), read(await phone.there())]).toEqual([stays, stays]);
  });

  it.each(MOVES)(
    'one %s, the other %s: all see one order',
    async (_first, _second, before, first, second, read) => {
      // No particular order is expected here, as two moves can contradict each other. What counts
      // is that the phone, the colleague and the service end with the same one.
      const theirs = await play(before, first, second);
      const published = read(await phone.there());
      expect([read(await phone.here()), read(theirs)]).toEqual([published, published]);
    },
  );
});
