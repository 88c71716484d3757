/*
 * Checks, against started test services, that downloads fill the tables behind the readers, that a
 * failed or ended download does not move its time on, and that unsent comments survive a download.
 * The tables are emptied before each test, but nothing here resets the service, so it keeps what
 * earlier tests sent. `once` breaks or delays a single request, and the tables or the request list
 * then show the effect.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { crash } from '@/platform/telemetry';
import { signIn, startServices, type TestServices } from '../../tests/support/services';
import { APICall } from '../api/apiCall';
import { exchangeToken } from '../api/token';
import { readRows, runStatements } from '../database/db';
import { emptyTables } from '../database/maintenance';
import { insertStatement } from '../database/statements';
import { addCommentToLibrary, readLibraryPage } from '../library/comments';
import { GetAllUsers, GetNarrativeTags, GetSummaryRatings } from '../library/lists';
import { GetAllTemplates, GetTemplateData, GetTemplateDataByMasterUUId } from '../library/masterTemplates';
import {
  DownloadCommentLibrary,
  DownloadTemplates,
  DownloadUserList,
  GetTemplatesRW,
  PdfTemplate,
} from './downloads';
import { ErrorLog } from './send/errorOutbox';
import { SyncNarrativeComments } from './send/libraryOutbox';
import { endSession } from './session';
import { readSyncTime } from './syncTimes';

let services: TestServices;
const addAtService = (uuid: string, title: string) =>
  APICall({ url: 'add-new-cl-comment', body: { uuid, title } });

// Tests below catch the requests for pages 2 and 3, so the library must be long enough to have
// them.
beforeAll(async () => {
  services = await startServices();
  await signIn();
  await exchangeToken('Main Office');
  for (let index = 0; index < 250; index++) await addAtService(`c${index}`, `Finding ${index}.`);
});
beforeEach(emptyTables);
afterAll(() => services.close());

/** Runs `instead` for the first request whose address holds the text; it may still let the request go. */
function once(text: string, instead: (send: () => Promise<Response>) => Promise<Response>) {
  // Taken before the spy is set: calling `globalThis.fetch` from inside it would come back to the
  // spy.
  const { fetch } = globalThis;
  const spy = vi.spyOn(globalThis, 'fetch').mockImplementation((url, init) => {
    if (!String(url).includes(text)) return fetch(url, init);
    // Restored first, so that a request made by `instead`, and each later one, goes out as usual.
    spy.mockRestore();
    return instead(() => fetch(url, init));
  });
}

const commentsTime = () => readSyncTime('downloadCommentLibrary');
const rowsOf = (uuid: string) => readRows('Comments', { uuid }, ['title', 'isSync']);
const saveToLibrary = (uuid: string, title: string) => runStatements([addCommentToLibrary({ uuid, title })]);

it('brings templates, tags, ratings and users for the readers, and each only once', async () => {
  const downloadAll = () =>
    Promise.all([DownloadTemplates, PdfTemplate, DownloadUserList, GetTemplatesRW].map((run) => run()));
  expect(await downloadAll()).not.toContain(false);
  const readAll = () =>
    Promise.all([GetAllTemplates(), GetNarrativeTags(), GetSummaryRatings(), GetAllUsers()]);
  const lists = await readAll();
  expect(lists.map((list) => list.length)).not.toContain(0);
  for (const { uuid, master_uuid, name } of lists[0]) {
    expect((await GetTemplateData(uuid))?.name).toBe(name);
    expect((await GetTemplateDataByMasterUUId(master_uuid))?.guid).toBe(uuid);
  }
  // Without its times the second download asks for everything again; equal lists show that rows
  // which come twice are stored once.
  await runStatements([{ sql: 'DELETE FROM SyncLog' }]);
  await downloadAll();
  expect(await readAll()).toEqual(lists);
});

describe('the comment library', () => {
  it.each<[string, () => Promise<Response>]>([
    ['is lost', () => Promise.reject(new Error('No connection'))],
    ['is refused', async () => Response.json({ success: false })],
    ['holds no list', async () => Response.json({ success: true })],
  ])('keeps its time when page 3 %s, and the next download brings the rest', async (_, answer) => {
    once('?page=3', answer);
    expect(await DownloadCommentLibrary()).toBe(false);
    // Earlier pages may be stored by now, but the time is written only after all pages are.
    expect(await commentsTime()).toBe('');
    expect(await DownloadCommentLibrary()).toBe(true);
    // The second download starts from the unchanged time and fetches every page again. The pattern
    // counts only the comments added above, `c0` to `c249`.
    expect((await readRows('Comments')).filter(({ uuid }) => /^c\d+$/.test(uuid ?? ''))).toHaveLength(250);
  });

  it('asks next for the changes since its first request', async () => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date('2020-05-01T10:00:05Z') });
    once('?page=2', (send) => {
      // Page 1 was requested at 10:00:05, so the next download asks from 09:59:55, ten seconds
      // earlier. If the time of page 2 counted, a change made in between could be missed.
      vi.setSystemTime(new Date('2020-05-01T10:05:00Z'));
      return send();
    });
    await DownloadCommentLibrary();
    vi.useRealTimers();
    await services.control('DELETE', '/requests');
    await DownloadCommentLibrary();
    expect((await services.requests())[0]).toBe('GET /get-comment-library-list/2020-05-01 09:59:55?page=1');
  });

  it('writes nothing after a log-out', async () => {
    let ended: Promise<void> | undefined;
    once('?page=2', async (send) => {
      const answer = await send();
      // Not awaited here: `endSession` waits for the running download, which itself waits for this
      // answer.
      ended = endSession(emptyTables);
      return answer;
    });
    // The signal is taken once at the start, so the log-out also ends the tags and ratings that
    // would follow.
    expect(await GetTemplatesRW()).toBe(false);
    await ended;
    expect([await readRows('Comments'), await readRows('SyncLog')]).toEqual([[], []]);
  });

  it('leaves a comment alone until the service has that very text', async () => {
    await saveToLibrary('c1', 'First');
    await DownloadCommentLibrary();
    expect(await rowsOf('c1')).toEqual([{ title: 'First', isSync: 1 }]);

    once('add-new-cl-comment', async () => Response.json({ success: false }));
    expect(await SyncNarrativeComments()).toBe(false);
    // The request already carries 'First' when 'Second' is saved, so its success must not mark the
    // newer text as sent.
    once('add-new-cl-comment', (send) => saveToLibrary('c1', 'Second').then(send));
    await SyncNarrativeComments();
    expect(await rowsOf('c1')).toEqual([{ title: 'Second', isSync: 1 }]);

    expect(await SyncNarrativeComments()).toBe(true);
    await DownloadCommentLibrary();
    expect(await rowsOf('c1')).toEqual([{ title: 'Second', isSync: 0 }]);
  });

  it('sends the tags and ratings of an added comment', async () => {
    await GetTemplatesRW();
    const [tags, summaries] = [
      (await GetNarrativeTags()).slice(0, 2),
      (await GetSummaryRatings()).slice(0, 1),
    ];
    await runStatements([addCommentToLibrary({ uuid: 'own', title: 'Own words', tags, summaries })]);
    await SyncNarrativeComments();
    // Emptied so that the tags and ratings found below can only have come back from the service.
    await emptyTables();
    await DownloadCommentLibrary();
    const [found] = (await readLibraryPage({ page: 1, searchText: 'Own words' })).comments;
    const idsOf = (list: { id: number }[] = []) => list.map(({ id }) => id);
    expect([idsOf(found?.tags), idsOf(found?.summaries)]).toEqual([idsOf(tags), idsOf(summaries)]);
  });
});

it('ErrorLog hands a stored failure to the crash reporter, and deletes it', async () => {
  const log = vi.spyOn(crash, 'log');
  await runStatements([insertStatement('tblError', { error_code: '{"message":"Broken"}' })]);
  await ErrorLog();
  // The reporter gets a JSON list of name and value pairs, so the stored message is one pair in
  // it.
  expect(JSON.parse(log.mock.calls[0]?.[0] ?? '')).toContainEqual(['message', 'Broken']);
  expect(await readRows('tblError')).toEqual([]);
});
