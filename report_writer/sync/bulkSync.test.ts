/*
 * Tests the report writer's sync between a phone and its services, both driven through
 * `reportPhone`. A test makes edits or photos, often in offline mode so that they wait, then sends
 * and pulls with `BulkSync`, `SyncSelectedOrder` or `mediaSync`. Races are staged by holding,
 * refusing or dropping the answers of one path. The outcome is read from the phone's copy
 * (`here`), the service's copy (`there`) and the requests made (`asked`). Report data and files
 * travel separately, so many tests need a `mediaSync` after the sync before a photo has arrived.
 */
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { recordCompanyOfLocalCopy } from '@/foundation/storage/companyOfLocalCopy';
import { getObjectData, setData } from '@/foundation/storage/keyValueStorage';
import { COMPANY_KEY } from '@/foundation/storage/storageKeys';
import { files } from '@/platform/files';
import { keyValue } from '@/platform/keyValue';
import { newUuid } from '@/platform/uuid';
import {
  COMPLETE,
  PULL,
  rename,
  reportPhone,
  takeReport,
  UPDATE,
  UPLOAD,
} from '../../tests/support/reportPhone';
import { GUTTERS, SHINGLES, sampleReport } from '../../tests/support/sampleReport';
import { readRows } from '../database/db';
import { changeControl, changeLine } from '../document/change';
import { findControl } from '../document/find';
import { NAMEPLATE, setPlateNumbers } from '../document/lines/answers';
import { AddDescription, chooseOption } from '../document/lines/options';
import { changeMedia, deleteMedia, mediaOf } from '../document/media/items';
import { stampEdit } from '../document/stampEdit';
import { stampNow } from '../document/stamps';
import { isOnlineMode, setWorkMode } from '../foundation/workMode';
import { addCommentToLibrary } from '../library/comments';
import { GetAllTemplates } from '../library/masterTemplates';
import { readUploads } from '../media/uploadQueue';
import { countWaitingFiles } from '../media/waitingFiles';
import { createDocument, readDocument } from '../reports/documents';
import { queueCompletion } from '../reports/outboxes';
import {
  BulkSync,
  CheckInspectionRWData,
  ClearAllLocalDb,
  countUnsentReports,
  dropReportsWithoutOrder,
  ordersWithRefusedFiles,
  stopReportSync,
} from '.';
import { loadReport } from './pull';
import { isKnownAtService } from './reportTimes';
import { mediaSync } from './send/drain';
import { SyncNarrativeComments } from './send/libraryOutbox';
import { SyncSelectedOrder } from './send/sender';

const phone = reportPhone();
const bulkSync = (...recent: string[]) => BulkSync(() => {}, 'Main Office', recent);

it("sends the day's offline work and fetches templates and recent reports, without changing the work mode", async () => {
  setWorkMode(false);
  const orders = await phone.services.control<{ id: string }[]>('GET', '/records/order');
  // The first is the report the phone started with, which the clearing takes off the device but
  // not off the service. The second is a new id that has no report anywhere.
  const [colleagues, without] = [phone.guid, newUuid()];
  await ClearAllLocalDb();
  expect(await keyValue.get('rwQAVuserData')).toBeNull();
  phone.guid = String(orders[0]?.id);
  await createDocument(sampleReport({ guid: phone.guid }));
  await phone.addPhoto('a');
  await phone.edit((report) => ({ ...report, status: 6 }), [queueCompletion(phone.guid, false)]);
  // One report, but three things to send: its data, its photo and its completion. They match the
  // three requests expected below.
  expect(await countUnsentReports()).toBe(3);

  const progress: unknown[] = [];
  await BulkSync(({ payload }) => progress.push(payload.value), 'Main Office', [
    phone.guid,
    colleagues,
    without,
  ]);
  // `dbSync` starts the files without waiting for them, so the test drains the queue before it
  // looks at the requests.
  await mediaSync('live');
  // Nine values for twelve steps: three steps report no progress, and the last two both give 90.
  expect(progress).toEqual([10, 20, 30, 40, 50, 60, 70, 90, 90]);
  const writes = (await phone.asked())
    .map(({ path }) => path)
    .filter((path) => [UPDATE, COMPLETE, UPLOAD].includes(path));
  // The order counts: the report's data goes first, then its completion, then the file. The work
  // mode is still offline, since the sync doesn't call `setWorkMode`.
  expect([writes, await countUnsentReports(), isOnlineMode()]).toEqual([
    [UPDATE, COMPLETE, UPLOAD],
    0,
    false,
  ]);
  expect(await readDocument(colleagues)).toBeDefined();
  expect(await GetAllTemplates()).not.toEqual([]);
  // A recent order without a report is no failure; the sync above has resolved.
  expect(await CheckInspectionRWData([without])).toEqual([{ guid: without, isRWDataPresent: false }]);
  expect(await keyValue.get('accessToken')).not.toContain('harborview');
});

// The three paths belong to different steps: sending, pulling and a library download.
it.each([UPDATE, PULL, 'get-comment-library-list'])(
  'runs all steps and then fails when %s has no answer',
  async (path) => {
    setWorkMode(false);
    await phone.edit(rename(SHINGLES, 'Tiles'));
    await phone.fault(path, 'no-answer');
    await expect(bulkSync(phone.guid)).rejects.toThrow('could not sync');
    // `dbSync` only notes a failed step and goes on, so the templates are there although the run
    // rejects at its end.
    expect(await GetAllTemplates()).not.toEqual([]);
    // The fault is used up by now. An edit that the first run couldn't send was kept and goes out
    // with this one.
    expect([await bulkSync(phone.guid), await phone.nameThere(SHINGLES)]).toEqual([true, 'Tiles']);
  },
);

it("pulls an older report that it has sent, until a colleague's tick in the same list stands beside the inspector's", async () => {
  const tick = (text: string) =>
    AddDescription(SHINGLES, { type: 'Description' }, [chooseOption(text, true)]);
  const theirs = await phone.there();
  // The colleague's tick goes to the service without the phone knowing, so only a pull can bring
  // the two together.
  await phone.services.actOnReports(UPDATE, stampEdit(theirs, tick('Asphalt')(theirs), stampNow()).report);
  setWorkMode(false);
  await phone.edit(tick('Slate'));
  await phone.fault(PULL, 'no-answer');
  // No recent orders are passed, so the pull that fails is the one for `sentSincePull`. The report
  // must stay due for the next run.
  await expect(bulkSync()).rejects.toThrow('sent reports');
  await bulkSync();
  expect(findControl(await phone.there(), SHINGLES, { type: 'Description' })?.data).toHaveLength(2);
  // The merged report was sent in its turn, so this run may pull once more. Only the run after it
  // has to do without a pull.
  await bulkSync();
  await phone.asked();
  await bulkSync();
  expect(await phone.asked(PULL)).toEqual([]);
});

it('gives a report a minute for its first byte', async () => {
  const pull = phone.holdAnswer(PULL);
  // Only these two are faked, so that everything else in the sync goes on in real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const synced = bulkSync(phone.guid);
  await pull.arrived;
  // Just under the 60 s of `FIRST_WAIT_MS`: a shorter limit would have given up before the
  // release.
  await vi.advanceTimersByTimeAsync(59_000);
  pull.release();
  expect(await synced).toBe(true);
});

it("never sends one company's report to the next: it clears first, then notes the company", async () => {
  setWorkMode(false);
  await phone.edit(rename(SHINGLES, 'Tiles'));
  await phone.edit((report) => report, [addCommentToLibrary({ uuid: 'own', title: 'Own words' })]);
  // The user picks another company on the log-in page. A sync that the log-out has aborted may still begin there.
  setData(COMPANY_KEY, 'another');
  // `runBulkSync` checks the signal before it clears, so an aborted sync deletes nothing.
  await expect(BulkSync(() => {}, 'Main Office', [], AbortSignal.abort())).rejects.toThrow();
  await bulkSync().catch(() => {});
  // The local copy is still noted as the former company's, so both sends decline and the edit
  // stays on the phone, unsent.
  expect([await SyncSelectedOrder(phone.guid), await SyncNarrativeComments()]).toEqual([false, false]);
  expect([await phone.asked(UPDATE), await phone.nameHere(SHINGLES)]).toEqual([[], 'Tiles']);

  // From here the report writer's data counts as foreign. The next sync clears it before
  // `exchangeToken` stores the new key, so the edit disappears without being sent.
  recordCompanyOfLocalCopy('another');
  await bulkSync().catch(() => {});
  expect([await phone.asked(UPDATE), await phone.here()]).toEqual([[], undefined]);
  expect(await getObjectData('rwQAVuserData')).toMatchObject({ company_key: 'another' });
});

it('sends a refused photo after all when a colleague has captioned it while it was edited', async () => {
  const PHOTOS = { type: 'details', at: SHINGLES } as const;
  setWorkMode(false);
  await phone.addPhoto('a');
  await SyncSelectedOrder(phone.guid);
  // Far in the future, so that the caption is later than any edit made here.
  const updated_at = '2099-01-01 10:00:00';
  const caption = changeMedia(PHOTOS, 'a', (item) => ({ ...item, description: 'Ridge', updated_at }));
  // Built from the service's copy now but sent only after the photo was edited and refused, so it
  // knows nothing of the new file.
  const captioned = caption(await phone.there());
  await phone.addPhoto('a', 'edit.jpg');
  await SyncSelectedOrder(phone.guid);
  await phone.refuse(UPLOAD, 500, 4);
  setWorkMode(true);
  for (let pass = 0; pass < 5; pass++) await mediaSync('live');
  // With the queue empty, a later upload must have been queued anew, as `bringUpToDate` does
  // through `queueAgain` when a pull gives 'merged'.
  expect(await readUploads()).toEqual([]);

  await phone.services.actOnReports(UPDATE, captioned);
  await bulkSync(phone.guid);
  await mediaSync('live');
  expect(mediaOf(await phone.there(), PHOTOS)).toMatchObject([
    { name: 'a.jpg', online: 'online', description: 'Ridge' },
  ]);
});

it('tells of a file that is refused time and again, until it arrives or its photo is deleted', async () => {
  const orders = [phone.guid];
  // A pair: how many files wait, and which of the given orders have refused ones.
  const results = async () => [await countWaitingFiles(phone.guid), await ordersWithRefusedFiles(orders)];
  setWorkMode(false);
  await phone.addPhoto('a');
  await phone.addPhoto('a', 'edit.jpg');
  await phone.addPhoto('b');
  await SyncSelectedOrder(phone.guid);
  // Two and not three: the edited file of photo `a` takes the place of its first one.
  expect(await results()).toEqual([2, []]);
  await phone.fault(UPLOAD, 'no-answer', { times: 99 });
  for (let pass = 0; pass < 5; pass++) await mediaSync('bulk');
  // Five passes without an answer are a matter of the connection and don't count as refusals.
  expect(await results()).toEqual([2, []]);
  await phone.services.control('DELETE', '/faults');
  await phone.refuse(UPLOAD, 500, 99);
  await mediaSync('bulk');
  // An answer of 500 does count. The order is named only when it is among those asked about, hence
  // the empty list for `[]`.
  expect([await results(), await ordersWithRefusedFiles([])]).toEqual([[2, orders], []]);

  await phone.edit(deleteMedia({ type: 'details', at: SHINGLES }, ['b']));
  expect(await results()).toEqual([1, orders]);
  // Deleting the line takes photo `a` with it, so nothing waits and the order is no longer named,
  // though the service would still refuse.
  await phone.edit(changeLine(SHINGLES, (line) => ({ ...line, is_deleted: 1 })));
  expect(await results()).toEqual([0, []]);
});

it('ends the uploads at a log-out, and keeps what is unsent', async () => {
  const upload = phone.holdAnswer(UPLOAD);
  await phone.addPhoto('a');
  await upload.arrived;
  await phone.addPhoto('b');
  await stopReportSync();
  upload.release();
  // Being cut off by the log-out is not a failed try, so the upload under way keeps a count of 0,
  // like the one behind it.
  expect(await readUploads()).toMatchObject([{ retryCount: 0 }, { retryCount: 0 }]);
  // The second photo's upload never started.
  expect(await phone.asked(UPLOAD)).toHaveLength(1);
});

describe('files on the device', () => {
  // Lies in the same documents folder as the reports' files, so a deletion that is too broad would
  // take it too.
  const database = `${files.documents}/SQLite/anything.db`;
  const write = async (...paths: string[]) => {
    for (const path of paths) await files.writeText(path, 'x');
  };
  const dropWithout = (...orders: string[]) => dropReportsWithoutOrder(orders, new AbortController().signal);

  it('go with the report when its order has left the device, once the service has them', async () => {
    await write(database);
    const { newUrl } = await phone.addPhoto('a');
    // The report, its file, then the report again: the device's copy may go only when the service
    // has all of it.
    await bulkSync(phone.guid);
    await mediaSync('live');
    await bulkSync(phone.guid);
    // The order is still on the device here, so the report stays although everything has been
    // sent.
    await dropWithout(phone.guid);
    expect(await readDocument(phone.guid)).toBeDefined();
    await dropWithout('another');
    expect([await readDocument(phone.guid), await isKnownAtService(phone.guid)]).toEqual([undefined, true]);
    expect([await files.exists(String(newUrl)), await files.exists(database)]).toEqual([false, true]);
    // Dropping loses nothing: the report can be pulled again.
    expect(await loadReport(phone.guid)).toBe('loaded');
  });

  it('stay while one waits', async () => {
    await phone.refuse(UPLOAD, 500, 99);
    const { newUrl } = await phone.addPhoto('a');
    await SyncSelectedOrder(phone.guid);
    await mediaSync('live');
    // The order is gone and the report was sent, but the refused photo exists only here.
    await dropWithout('another');
    expect([await phone.here(), await files.exists(String(newUrl))]).toEqual([expect.anything(), true]);
  });

  it('stay while the service lacks a number of a nameplate, since a colleague has sent another one', async () => {
    const colleagues = setPlateNumbers(GUTTERS, { modelNumber: 'M-2' })(await phone.there());
    await phone.edit(setPlateNumbers(GUTTERS, { serialNumber: 'S-1' }));
    await SyncSelectedOrder(phone.guid);
    // The later stamp makes the service prefer the colleague's nameplate, which was built before
    // the edit and lacks S-1. The phone then has the only copy of that number.
    const isLater = changeControl(GUTTERS, NAMEPLATE, () => ({ updated_at: '2099-01-01 10:00:00' }));
    await phone.services.actOnReports(UPDATE, isLater(colleagues));
    await dropWithout('another');
    // Possible only because the report was not dropped; this send brings both numbers together on
    // both sides.
    await SyncSelectedOrder(phone.guid);
    const numbers = { serialNumber: 'S-1', modelNumber: 'M-2' };
    for (const report of [await phone.here(), await phone.there()])
      expect(findControl(report, GUTTERS, NAMEPLATE)?.data).toMatchObject(numbers);
  });

  it('go although many others have to stay: each look begins at another one', async () => {
    // None of these has reached the service, so each has to stay.
    for (let each = 0; each < 30; each += 1) await createDocument(sampleReport({ guid: newUuid() }));
    const last = newUuid();
    await takeReport(phone.services, last);
    const count = (await readRows('InspectionReportWriter')).length;
    // One less than a multiple of the row count leaves the count minus 1 as remainder, the index
    // of the last row: with 32 rows, 31,999,999,999 leaves 31.
    vi.useFakeTimers({ toFake: ['Date'], now: count * 1_000_000_000 - 1 });
    onTestFinished(() => void vi.useRealTimers());
    await dropWithout('another');
    expect(await readDocument(last)).toBeUndefined();
  });

  it('stay when the service no longer has the report', async () => {
    const { newUrl } = await phone.addPhoto('a');
    await bulkSync(phone.guid);
    await mediaSync('live');
    await bulkSync(phone.guid);
    // Everything was sent, but with the service's report gone the device holds the last copy.
    await phone.services.control('DELETE', `/records/report?guid=${phone.guid}`);
    await dropWithout('another');
    expect([await phone.here(), await files.exists(String(newUrl))]).toEqual([expect.anything(), true]);
  });

  it('go at a change of company, but never the databases', async () => {
    const folders = [phone.guid, 'thumbnails', 'temp', 'Others'].map((name) => `${files.documents}/${name}`);
    await write(database, ...folders.map((folder) => `${folder}/a.jpg`));
    // `clearAll` reads the known guids before it empties the tables; afterwards it couldn't tell
    // which report folders to remove.
    await ClearAllLocalDb();
    expect(await Promise.all([database, ...folders].map(files.exists))).toEqual([
      true,
      ...folders.map(() => false),
    ]);
  });
});

it('lets nothing that began before the clearing write afterwards', async () => {
  const pull = phone.holdAnswer(PULL);
  const loaded = loadReport(phone.guid);
  await pull.arrived;
  // Not awaited, so that the edit is still under way when the clearing starts. It may be rejected,
  // which is no failure here.
  const saved = phone.edit(rename(SHINGLES, 'Tiles')).catch(() => {});
  await ClearAllLocalDb();
  // The answer arrives only after the clearing, and `loadReport` must give 'failed' instead of
  // storing it.
  pull.release();
  await saved;
  expect([await loaded, await readRows('InspectionReportWriter'), await readRows('SyncLog')]).toEqual([
    'failed',
    [],
    [],
  ]);
});
