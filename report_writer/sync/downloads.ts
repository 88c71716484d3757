import { runTasks } from '@/foundation/runTasks';
import type { Tx } from '@/platform/sqlite';
import { APICall, askService } from '../api/apiCall';
import { rwEndpoints } from '../api/endpoints';
import { inTransaction, runStatement } from '../database/db';
import { logFailure } from '../foundation/errorLog';
import { rwEnvironment } from '../foundation/rwEnvironment';
import {
  StoreTemplates,
  storeComments,
  storeRatings,
  storeTags,
  storeUsers,
} from '../library/storeDownloads';
import { inSession, sessionSignal } from './session';
import { readSyncTime, syncTimeStatement } from './syncTimes';

/** True when every row is stored. Never rejects. */
type Download = (signal?: AbortSignal) => Promise<boolean>;

interface PagedList<Row> {
  /** For the crash reporter. */
  name: string;
  /** Its key in `SyncLog`. */
  step: string;
  path: string;
  /** The query of the first request. */
  firstPage: '' | '?page=1';
  store(tx: Tx, rows: Row[]): Promise<void>;
}

const PAGES_AT_ONCE = 5;

/** The check stands inside the transaction, which may have waited for others. */
const write = (signal: AbortSignal, work: (tx: Tx) => Promise<unknown>) =>
  inTransaction((tx) => {
    signal.throwIfAborted();
    return work(tx);
  });

/** In the session, also when a screen starts it: else one company's rows could land among the next one's. */
const reported =
  (name: string, work: (signal: AbortSignal) => Promise<void>): Download =>
  (own) =>
    inSession(async (session) => {
      const signal = own ? AbortSignal.any([own, session]) : session;
      try {
        await work(signal);
        return true;
      } catch (error) {
        if (!signal.aborted) logFailure(error, name, name);
        return false;
      }
    });

/** Asks for what changed since the step's time. That time moves on only when every page is stored. */
const paged = <Row>({ name, step, path, firstPage, store }: PagedList<Row>): Download =>
  reported(name, async (signal) => {
    const since = await readSyncTime(step);
    const takePage = async (query: string) => {
      const url = `${path}/${since}${query}`;
      const answer = await askService<{ data: Row[]; last_page: number }>({ method: 'GET', url, signal });
      const { data: page, nextSince } = answer;
      if (!answer.success || !Array.isArray(page?.data) || Number.isNaN(Number(page.last_page)))
        throw new Error(`${url} has brought no page`);
      await write(signal, (tx) => store(tx, page.data));
      return { lastPage: Number(page.last_page), nextSince };
    };

    const { lastPage, nextSince } = await takePage(firstPage);
    const later = Array.from({ length: lastPage - 1 }, (_, index) => `?page=${index + 2}`);
    const { failed } = await runTasks(later, PAGES_AT_ONCE, takePage);
    if (failed[0]) throw failed[0].error;
    await write(signal, (tx) => runStatement(tx, syncTimeStatement(step, nextSince)));
  });

export const DownloadTemplates = paged({
  name: 'Templates',
  step: 'getTemplateListForOffline',
  path: rwEndpoints.GET_TEMPLATE_LIST_FOR_OFFLINE,
  firstPage: '',
  store: StoreTemplates,
});

export const PdfTemplate = paged({
  name: 'PdfTemplate',
  step: 'getPdfTemplateListOffline',
  path: rwEndpoints.GET_PDF_TEMPLATE_LIST_OFFLINE,
  firstPage: '',
  store: StoreTemplates,
});

export const DownloadCommentLibrary = paged({
  name: 'DownloadCommentLibrary',
  step: 'downloadCommentLibrary',
  path: rwEndpoints.DOWNLOAD_COMMENT_LIBRARY,
  firstPage: '?page=1',
  store: storeComments,
});

export const DownloadNarrativeTags = paged({
  name: 'DownloadNarrativeTags',
  step: 'DownloadNarrativeTags',
  path: rwEndpoints.DOWNLOAD_COMMENT_TAGS,
  firstPage: '?page=1',
  store: storeTags,
});

export const DownloadSummaryRatings = paged({
  name: 'DownloadSummaryRatings',
  step: 'DownloadSummaryRatings',
  path: rwEndpoints.DOWNLOAD_SUMMARY_RATINGS,
  firstPage: '?page=1',
  store: storeRatings,
});

export const DownloadUserList = reported('DownloadUserList', async (signal) => {
  const body = { associate_company: rwEnvironment.api_key };
  const users = await APICall<object[]>({ url: rwEndpoints.DOWNLOAD_USER_LIST, body, signal });
  if (!Array.isArray(users)) throw new Error('The service has sent no users');
  await write(signal, (tx) => storeUsers(tx, users));
});

/** Brings the comment library, its tags and its ratings up to date, for a screen that does not wait. */
export const GetTemplatesRW: Download = async (signal = sessionSignal()) => {
  const results: boolean[] = [];
  for (const download of [DownloadCommentLibrary, DownloadNarrativeTags, DownloadSummaryRatings])
    results.push(await download(signal));
  return results.every(Boolean);
};
