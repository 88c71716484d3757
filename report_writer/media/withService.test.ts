/*
 * Runs photos through storing, editing, restoring, copying and syncing with the phone and service
 * that `reportPhone` provides, then compares what both sides hold. The photos are short texts, so
 * a version is recognised by reading its words back from the service. Tests that call
 * `setWorkMode(false)` gather changes on the phone until `sync` turns the mode on again.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { files } from '@/platform/files';
import { temporaryFile } from '@/platform/files/temporaryFile';
import { currentNotices } from '@/platform/notices';
import { transfer } from '@/platform/transfer';
import { newUuid } from '@/platform/uuid';
import { reportPhone, UPDATE, UPLOAD } from '../../tests/support/reportPhone';
import { GUTTERS, photo, SHINGLES, WEATHER } from '../../tests/support/sampleReport';
import { askService } from '../api/apiCall';
import { inTurn } from '../document/change';
import {
  changeMedia,
  deleteMedia,
  findMedia,
  mediaOf,
  orderMedia,
  placeMedia,
} from '../document/media/items';
import type { MediaTarget } from '../document/media/targets';
import { newReport } from '../document/newReport';
import type { MediaItem } from '../document/types';
import { setWorkMode } from '../foundation/workMode';
import { createDocument } from '../reports/documents';
import { loadReport } from '../sync/pull';
import { mediaSync } from '../sync/send/drain';
import { SyncSelectedOrder } from '../sync/send/sender';
import { addPicked } from './addPicked';
import { arrangeWithUploads, importWithUploads } from './copyWithUploads';
import { EditSaveFile, RevertFile } from './edits';
import { DownloadFile } from './localFiles';
import { rowOf } from './rowOf';
import { queueUpload, readUploads } from './uploadQueue';

const LINE: MediaTarget = { type: 'details', at: SHINGLES };
const COPY: MediaTarget = { type: 'details', at: GUTTERS };

const phone = reportPhone();
afterEach(() => vi.restoreAllMocks());

/**
 * The text takes the place of picture data, and is what `served` later reads back.
 */
async function fileWith(text: string) {
  const file = temporaryFile('jpg');
  await files.writeText(file, text);
  return file;
}

/**
 * Stores a new photo on `LINE` and gives its id, by which the other helpers look it up.
 */
async function take(text: string): Promise<string> {
  const [item] = await addPicked(phone.guid, LINE, [{ url: await fileWith(text), filetype: 'image' }]);
  return String(item?.id);
}

const itemHere = async (id: string, target = LINE) => findMedia(await phone.here(), target, id) as MediaItem;
const placeOf = (id: string) => ({ guid: phone.guid, target: LINE, id });

/**
 * Opens the photo through `DownloadFile`, so one that is missing on the phone is fetched first.
 * The path it gives goes on to `EditSaveFile` as the file that was opened.
 */
async function draw(id: string, text: string) {
  const opened = await DownloadFile(await phone.here(), await itemHere(id));
  await EditSaveFile(placeOf(id), await fileWith(text), String(opened.url));
}

/**
 * The closing pull matters: by it the phone sees what the service made of the report and files
 * sent before.
 */
async function sync() {
  setWorkMode(true);
  await SyncSelectedOrder(phone.guid);
  await mediaSync('live');
  await loadReport(phone.guid);
}

/** What the files of a target's items hold at the service. */
async function served(target: MediaTarget = LINE): Promise<string[]> {
  // The items are listed from the service's report, so one that is only on the phone doesn't
  // count. Just the base address comes from the phone's copy.
  const report = await phone.there();
  const { bucket_url } = await phone.here();
  return Promise.all(
    mediaOf(report, target).map(async ({ onlineUrl }) => (await fetch(`${bucket_url}${onlineUrl}`)).text()),
  );
}

test('after a restore only the original is uploaded, but a copy of the line keeps its edit', async () => {
  setWorkMode(false);
  const id = await take('original');
  await draw(id, 'first');
  await draw(id, 'second');
  const edited = await itemHere(id);
  expect(edited).toMatchObject({ edited: true, editCount: 2 });
  expect(edited).not.toHaveProperty('order');
  // The copy shares the photo's id, so its line is what tells its queue row from those of `LINE`.
  // The restore below must delete by both.
  await phone.edit(placeMedia(COPY, [edited]), [queueUpload(rowOf(await phone.here(), COPY, edited))]);

  expect(await RevertFile(placeOf(id))).toBe(true);
  await sync();
  // `LINE` had three rows: original, first and second. The restore replaces them with one for the
  // original, and the row of `COPY` makes two.
  expect(await phone.asked(UPLOAD)).toHaveLength(2);
  expect([await served(), await served(COPY)]).toEqual([['original'], ['second']]);
});

test("a colleague's photo is downloaded, edited, uploaded and restored", async () => {
  const id = await take('original');
  await sync();
  // Without these folders the phone is in the position of a colleague's: `draw` has to download
  // the photo first.
  await files.remove(`${files.documents}/${phone.guid}`);
  await files.remove(`${files.documents}/thumbnails`);

  await draw(id, 'arrow');
  await sync();
  expect(await served()).toEqual(['arrow']);

  setWorkMode(false);
  expect(await RevertFile(placeOf(id))).toBe(true);
  // The thumbnails folder was removed above, so this file must have been made since.
  expect(await files.exists(String((await itemHere(id)).thumbnail))).toBe(true);
  await sync();
  expect(await served()).toEqual(['original']);
  // Called without a guid, this reads the queue of all reports.
  expect(await readUploads()).toEqual([]);
});

test('an edit keeps what changed while the editor was open', async () => {
  const id = await take('original');
  // Left unawaited, so that the caption and the deletion overlap the save. They survive because
  // `EditSaveFile` applies its change to the item as it is when written, not to the one it read at
  // the start.
  const saving = EditSaveFile(placeOf(id), await fileWith('arrow'), String((await itemHere(id)).newUrl));
  await phone.edit(
    inTurn(
      changeMedia(LINE, id, (item) => ({ ...item, description: 'North side' })),
      deleteMedia(LINE, [id]),
    ),
  );
  await saving;
  expect(await itemHere(id)).toMatchObject({ edited: true, description: 'North side', is_deleted: 1 });
});

test("a restore changes nothing when the original is not in the order's folder", async () => {
  setWorkMode(false);
  const elsewhere = await fileWith('secret');
  // The first file exists, which alone must not be enough. The others climb out of the folder,
  // point to no file in it, or are missing altogether.
  const origins = [elsewhere, `file://${files.documents}/${phone.guid}/../x`, 'file:///gone.jpg', null];
  for (const OriginlocalUrl of origins) {
    await phone.edit(placeMedia(LINE, [photo('a', { edited: true, OriginlocalUrl })]));
    expect(await RevertFile(placeOf('a'))).toBe(false);
    expect(await itemHere('a')).toMatchObject({ edited: true });
  }
  // The items were placed without queue rows, so any row here would come from a refused restore.
  expect(await readUploads()).toEqual([]);
});

test("downloads stay in the order's folder and apart, whatever their names", async () => {
  // Writes the requested address into the destination, so that a file's content tells which
  // download produced it.
  vi.spyOn(transfer, 'download').mockImplementation((url, to) => files.writeText(to, url));
  const home = { guid: phone.guid, bucket_url: 'https://files/' };
  // The two equal names are kept apart by the id in front: `0_image.jpg` and `1_image.jpg`. The
  // rest would leave the folder or add a level to it if their slashes and dots were taken as a
  // path.
  for (const [id, name] of ['image.jpg', 'image.jpg', '../x', 'a/b.jpg', '..'].entries()) {
    const { url } = await DownloadFile(home, photo(`${id}`, { name, online: 'online', onlineUrl: `${id}` }));
    // Exactly one path segment may follow the order's folder.
    expect(url).toMatch(new RegExp(`/${phone.guid}/[^/]+$`));
    expect(atob(await files.readBase64(String(url)))).toBe(`https://files/${id}`);
  }
  // This item has no address at the service, so `DownloadFile` fails before any transfer starts.
  expect(await DownloadFile(home, photo('waiting'))).toEqual({ status: false, url: null });
  expect(currentNotices().toast?.text).toBe('Download failed.');
});

test('a deletion and a reorder made offline both outlast the sync', async () => {
  const [a, b, c] = [await take('A'), await take('B'), await take('C')];
  await sync();
  setWorkMode(false);
  await phone.edit(deleteMedia(LINE, [b]));
  await phone.edit(orderMedia(LINE, [c, a]));
  await sync();
  // The service must have taken over the new order as well as the deletion: C now stands before A.
  expect(await served()).toEqual(['C', 'A']);
  expect(mediaOf(await phone.here(), LINE).map(({ id }) => id)).toEqual([c, a]);
});

test('a caption typed during an upload stays, and a lost answer leaves one item', async () => {
  setWorkMode(false);
  const id = await take('A');
  // The file is sent again after the lost answer. One item at the end shows that the repeat added
  // no second.
  await phone.fault(UPLOAD, 'lost-answer');
  await sync();
  const upload = phone.holdAnswer(UPLOAD);
  const syncing = sync();
  // Fixes the moment of the edit: the request has reached the service, but the phone has no answer
  // yet.
  await upload.arrived;
  await phone.edit(changeMedia(LINE, id, (item) => ({ ...item, description: 'North side' })));
  upload.release();
  await syncing;
  // The running sync may have sent the report before the caption was typed; this one carries it.
  await sync();
  for (const report of [await phone.here(), await phone.there()])
    expect(mediaOf(report, LINE)).toMatchObject([{ description: 'North side', online: 'online' }]);
});

test('a file reaches the service from every kind of target, and the phone learns of it', async () => {
  const form = { template: 'Form', category: 'General' };
  // Together these take the different paths through `rowOf`: with a comment, without a line, with
  // a form's category, and with no place at all.
  const targets: MediaTarget[] = [
    { type: 'comment', at: { ...SHINGLES, comment: 'Moss' } },
    { type: 'introductory_text_media', at: SHINGLES },
    { type: 'nameplate', at: SHINGLES },
    { type: 'pdf', at: form, element: { merge_id: 'photos', type: 'MediaUploader' } },
    { type: 'sign', at: form, element: { merge_id: 'signed', type: 'Signature' } },
    { type: 'cover' },
    { type: 'RML' },
  ];
  // Each file holds the name of its own target, so one that lands at the wrong target is noticed.
  for (const target of targets)
    await addPicked(phone.guid, target, [{ url: await fileWith(target.type), filetype: 'image' }]);
  await sync();
  for (const target of targets) {
    expect(await served(target)).toEqual([target.type]);
    expect(mediaOf(await phone.here(), target)).toMatchObject([{ online: 'online' }]);
  }
});

describe('another template comes first, and gets a copy of the "Inspection Details"', () => {
  const inTemplate = (template: string): MediaTarget => ({ type: 'details', at: { ...WEATHER, template } });
  const putStoryFirst = async () => {
    const arrangement = { order: ['Story', 'Home', 'Form'], names: {}, removed: [] };
    const report = await phone.here();
    const { insert, uploads } = await arrangeWithUploads(() => report, arrangement);
    // The copy and its queue rows go into the same edit, so neither is saved without the other.
    await phone.edit(insert, uploads);
  };

  test('a photo that waits on this device is uploaded for both', async () => {
    setWorkMode(false);
    const photos = [{ url: await fileWith('sky'), filetype: 'image' as const }];
    await addPicked(phone.guid, inTemplate('Home'), photos);
    await putStoryFirst();
    await sync();
    expect([await served(inTemplate('Home')), await served(inTemplate('Story'))]).toEqual([['sky'], ['sky']]);
  });

  test("a colleague's photo shows in the copy once she has uploaded it for the original", async () => {
    // This path leads to no file on the test's phone, which therefore has nothing to send for the
    // item.
    const theirs = photo('theirs', { newUrl: 'file:///on/her/phone.jpg' });
    const uploadTheirs = async () => {
      const place = { template_guid: 'Home', category_id: 'Inspection Details', line_id: 'Weather' };
      const form = { ...place, inspection_guid: phone.guid, img_object: JSON.stringify(theirs) };
      const image = { url: await fileWith('sky'), name: 'theirs.jpg', type: 'image/jpg' };
      // Posts directly to the service, as her device would, and bypasses this phone's queue.
      await askService({ url: UPLOAD, form: [['image', image], ...Object.entries(form)] });
    };
    await phone.services.actOnReports(UPDATE, placeMedia(inTemplate('Home'), [theirs])(await phone.there()));
    await sync();
    // The copy is made while her photo is still waiting, before `uploadTheirs` runs.
    await putStoryFirst();
    await sync();
    await uploadTheirs();
    await sync();
    await sync();
    expect(await served(inTemplate('Story'))).toEqual(['sky']);
    // The copy still bears her id, as this phone has no file to send under a new one.
    expect(mediaOf(await phone.here(), inTemplate('Story'))).toMatchObject([{ id: 'theirs' }]);
  });
});

test("an import brings along what waits on this device, and leaves out another device's photo", async () => {
  setWorkMode(false);
  await take('roof');
  await phone.edit(placeMedia(LINE, [photo('theirs', { newUrl: 'file:///on/her/phone.jpg' })]));
  const source = await phone.here();
  const guid = newUuid();
  const { insert, uploads } = await importWithUploads(() => newReport(guid, []), source, [
    source.inspectiontemplates[0]!,
  ]);
  await createDocument(insert(newReport(guid, [])), uploads);
  // The source's files go before the sync, so the new report has to manage without them.
  await files.remove(`${files.documents}/${phone.guid}`);
  // The helpers read `phone.guid` at each call, so from here on they work on the imported report.
  phone.guid = guid;
  await sync();
  // A single entry: the photo that waits on the other device was not brought along.
  expect(await served()).toEqual(['roof']);
});
