/*
 * Tests how new media gets into a report: the intake that stores a file, captures from the camera,
 * and picks from the device. Most tests add a file to a line of the sample report, then read back
 * the report on disk, the upload queue and `pendingCaptures`. Failures are produced by rejecting
 * copies into a folder or by a trigger that refuses rows; lifting them and calling
 * `finishPendingCaptures` shows that the capture was kept. Each test starts on a phone set up anew
 * with the report.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { album } from '@/platform/album';
import { files } from '@/platform/files';
import { images } from '@/platform/images';
import { currentNotices, notices } from '@/platform/notices';
import { pickers } from '@/platform/pickers';
import { quiet } from '../../tests/support/phone';
import { GUID, photo, SHINGLES } from '../../tests/support/sampleReport';
import { phoneWithReport, reportOnDisk } from '../../tests/support/storedReport';
import { readRows, runStatements } from '../database/db';
import { countUnsentRows } from '../database/maintenance';
import { changeTemplate } from '../document/change';
import { mediaOf, placeMedia } from '../document/media/items';
import type { MediaTarget } from '../document/media/targets';
import { editDocument } from '../reports/documents';
import { forgetDocuments } from '../reports/heldReports';
import { addCapture, finishPendingCaptures } from './captures';
import { devicePick } from './devicePick';
import { compressandSave } from './intake';
import { readUploads } from './uploadQueue';

const LINE: MediaTarget = { type: 'details', at: SHINGLES };
const COVER: MediaTarget = { type: 'cover' };
const LIBRARY: MediaTarget = { type: 'RML' };

/**
 * Gives each file a folder of its own, so that two files named `a.jpg` don't overwrite each other
 * before the test begins.
 */
let made = 0;
async function newFile(name: string, content = name): Promise<string> {
  const file = `file://${files.temporary}/${made++}/${name}`;
  await files.writeText(file, content);
  return file;
}

const onDisk = async (target: MediaTarget) => mediaOf((await reportOnDisk(GUID)).report, target);
const textOf = async (file?: string | null) => atob(await files.readBase64(String(file)));
/**
 * A file's text defaults to its name, so this list shows at once which files stand at the target
 * and in what order.
 */
const contents = async (target: MediaTarget) =>
  Promise.all((await onDisk(target)).map(({ newUrl }) => textOf(newUrl)));
const toast = () => currentNotices().toast?.text;

/** Copies into that folder fail, as on a full phone. */
function failCopiesInto(folder: string, isAffected: (from: string) => boolean = () => true) {
  // Taken before the spy is set, because the replacement calls it for the copies that may succeed;
  // `files.copy` would by then be the spy itself.
  const { copy } = files;
  return vi
    .spyOn(files, 'copy')
    .mockImplementation((from, to) =>
      to.includes(`/${folder}/`) && isAffected(from) ? Promise.reject(new Error('No space')) : copy(from, to),
    );
}

/**
 * The trigger has the same name for whatever table is given, so a test lifts it with `DROP TRIGGER
 * full`, and only one can stand at a time.
 */
const refuseRowsOf = (table: string) => ({
  sql: `CREATE TRIGGER full BEFORE INSERT ON ${table} BEGIN SELECT RAISE(FAIL, 'full'); END`,
});

beforeEach(async () => {
  quiet();
  // Clears the toast, or a text left by an earlier test could satisfy the next one's check.
  notices.toast('', 'short');
  await phoneWithReport();
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('the intake', () => {
  test('compresses above 500,000 bytes, and stores as it is what cannot be compressed', async () => {
    const compress = vi.spyOn(images, 'compress');
    const store = async (size: number) =>
      compressandSave(await newFile('a.jpg', 'x'.repeat(size)), 'image', GUID);
    // Exactly 500,000 bytes is still within the limit; one byte more, below, calls for
    // compression.
    const small = await store(500_000);
    expect(compress).not.toHaveBeenCalled();
    // `\1` demands the same 13 digits a second time, so the stored name is a stamp written twice,
    // followed by the name of the source.
    expect(small.name).toMatch(/^(\d{13})\1a\.jpg$/);
    expect(small.thumbnail).toContain(`/thumbnails/${small.name}`);
    expect(await store(500_001)).toMatchObject({ size: 500_001, type: 'image/jpg' });
    expect(compress).toHaveBeenCalledOnce();
    // When compression fails the file is stored with its size unchanged, and the type `image/png`
    // in place of `image/jpg` tells this path from the other.
    compress.mockRejectedValue(new Error('Not a picture'));
    const broken = await store(500_001);
    expect([broken.type, await files.size(String(broken.newUrl))]).toEqual(['image/png', 500_001]);
  });

  test('keeps apart two files of one name in one millisecond', async () => {
    // Only `Date` is faked: it stands still, so both files meet the same millisecond, while real
    // timers let the file work go on.
    vi.useFakeTimers({ toFake: ['Date'] });
    const sources = [await newFile('a.jpg', 'one'), await newFile('a.jpg', 'two')];
    const items = await Promise.all(sources.map((file) => compressandSave(file, 'image', GUID)));
    expect(await Promise.all(items.map(({ newUrl }) => textOf(newUrl)))).toEqual(['one', 'two']);
  });
});

describe('a capture', () => {
  test('five at once stand in their order, each with its queue row, and leave nothing behind', async () => {
    const names = ['1', '2', '3', '4', '5'];
    const taken = await Promise.all(names.map((name) => newFile('shot.jpg', name)));
    // Started without waiting for one another. `finishPendingCaptures` then runs while they are
    // under way and must skip those in `inWork`, or a photo would be placed twice.
    const adding = taken.map((file) => addCapture(GUID, LINE, file, 'image'));
    await finishPendingCaptures();
    const ids = await Promise.all(adding);
    expect(await contents(LINE)).toEqual(names);
    // The id that `addCapture` resolves to is also the item's id and the `uuid` of its queue row.
    expect((await readUploads()).map(({ uuid }) => uuid)).toEqual(ids);
    // `template_id` and `template_guid` are held as JSON, hence the inner quotes; `line_id` is
    // plain text.
    expect((await readUploads())[0]).toMatchObject({
      inspection_id: GUID,
      template_id: '"id-Home"',
      template_guid: '"Home"',
      line_id: 'Shingles',
      mediatype: 'details',
    });
    expect(await readRows('pendingCaptures')).toEqual([]);
    // `addCapture` doesn't wait for the camera's file to be removed, since that follows the album,
    // so the check has to poll.
    await vi.waitFor(async () => expect(await files.exists(String(taken[4]))).toBe(false));
  });

  // The first case blocks the report's own folder, the second any path that runs through
  // `documents`. The album gets the photo in both, and the waiting capture counts as one unsent
  // row.
  test.each([GUID, 'documents'])('waits while "%s" cannot be written, and is placed once', async (folder) => {
    const saveToAlbum = vi.spyOn(album, 'save');
    const full = failCopiesInto(folder);
    await addCapture(GUID, LINE, await newFile('roof.jpg'), 'image');
    expect(toast()).toBe('This could not be saved yet. It is kept and will be tried again.');
    expect(saveToAlbum).toHaveBeenCalledOnce();
    expect(await countUnsentRows()).toBe(1);

    full.mockRestore();
    // Two runs at once take turns in the intake lane. The first deletes the row together with
    // placing the item, so the second finds nothing to do.
    await Promise.all([finishPendingCaptures(), finishPendingCaptures()]);
    expect(await contents(LINE)).toEqual(['roof.jpg']);
    expect(await readRows('pendingCaptures')).toEqual([]);
  });

  test('is tried again although not even its row could be written', async () => {
    const full = failCopiesInto('documents');
    // With copy and row both refused, the capture lives only in the `withoutRow` map, and its file
    // is still the camera's own, which a failed `addCapture` leaves in place.
    await runStatements([refuseRowsOf('pendingCaptures')]);
    await addCapture(GUID, LINE, await newFile('roof.jpg'), 'image');
    full.mockRestore();
    await runStatements([{ sql: 'DROP TRIGGER full' }]);
    await finishPendingCaptures();
    expect(await contents(LINE)).toEqual(['roof.jpg']);
  });

  test.each([true, false])('outlasts a failed save of the report (killed: %s)', async (isKilled) => {
    // The queue row is written along with the report, so refusing it fails the save as a whole and
    // the line on disk stays empty.
    await runStatements([refuseRowsOf('uploadMedia')]);
    await addCapture(GUID, LINE, await newFile('roof.jpg'), 'image');
    expect(await onDisk(LINE)).toEqual([]);
    // Dropping the held documents imitates a restart: the capture is placed afresh from its row.
    // Without that, an item already in the held report must be written out, not added again, hence
    // the single upload below.
    if (isKilled) await forgetDocuments();
    await runStatements([{ sql: 'DROP TRIGGER full' }]);

    await finishPendingCaptures();
    expect(await contents(LINE)).toEqual(['roof.jpg']);
    expect(await readUploads()).toHaveLength(1);
    expect(await readRows('pendingCaptures')).toEqual([]);
  });

  test('left over, it does not replace a newer cover; without its file it is forgotten', async () => {
    const full = failCopiesInto(GUID);
    await addCapture(GUID, COVER, await newFile('old.jpg'), 'image');
    await addCapture(GUID, LINE, await newFile('gone.jpg'), 'image');
    full.mockRestore();
    // Takes away the file of the second capture, `gone.jpg`; its row has nothing left to place and
    // is just deleted.
    await files.remove(String((await readRows('pendingCaptures'))[1]?.file));
    // The date lies after the capture's `takenAt`. A cover holds one item, so `finish` sends the
    // older photo to the library instead of over the newer one.
    await editDocument(GUID, placeMedia(COVER, [photo('new', { created_at: '2099-01-01 10:00:00' })]));

    await finishPendingCaptures();
    expect(await onDisk(COVER)).toMatchObject([{ id: 'new' }]);
    expect(await contents(LIBRARY)).toEqual(['old.jpg']);
    expect(await readRows('pendingCaptures')).toEqual([]);
  });

  // The target's template is marked deleted before the photo is taken, so item and queue row both
  // name the library (`RML`) and the toast tells the user.
  test('goes into the library when its template was removed', async () => {
    await editDocument(
      GUID,
      changeTemplate(SHINGLES, (template) => ({ ...template, is_deleted: 1 })),
    );
    await addCapture(GUID, LINE, await newFile('roof.jpg'), 'image');
    expect(await onDisk(LIBRARY)).toMatchObject([{ is_report_media_library_file: true, times_used: 0 }]);
    expect(await readUploads()).toMatchObject([{ mediatype: 'RML' }]);
    expect(toast()).toBe('Added to the report media library.');
  });
});

describe('a pick', () => {
  async function pick(...names: string[]) {
    // The type follows from the extension: `B.bmp` is offered as `image/bmp`.
    const picked = names.map(async (name) => ({
      url: await newFile(name),
      name,
      type: `image/${name.split('.')[1]}`,
    }));
    vi.spyOn(pickers, 'media').mockResolvedValue({ kind: 'picked', files: await Promise.all(picked) });
    await devicePick(GUID, LINE);
  }

  test('is added in reverse, without the formats that reports do not take', async () => {
    // A pick with nothing usable must not even mark the report as edited.
    await pick('B.bmp');
    expect((await reportOnDisk(GUID)).isEdited).toBe(false);
    await pick('A.jpg', 'B.bmp', 'C.png');
    // A, B, C were picked: B is dropped and the rest stand last one first. B gets no upload row
    // either.
    expect(await contents(LINE)).toEqual(['C.png', 'A.jpg']);
    expect(await readUploads()).toHaveLength(2);
    expect(toast()).toBe('Some file formats are invalid.');
  });

  test('says so when one of its files could not be stored', async () => {
    // Fails by source name, so only the middle file is lost; the other two must still be added.
    failCopiesInto(GUID, (from) => from.endsWith('B.jpg'));
    await pick('A.jpg', 'B.jpg', 'C.jpg');
    expect(await contents(LINE)).toEqual(['C.jpg', 'A.jpg']);
    expect(toast()).toBe('Failed to pick file.');
  });
});
