import type { Value } from '@/database/db';
import { fetchUserById } from '@/database/tables/userTable';
import { chunkArray } from '@/database/values';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { runTasks } from '@/foundation/runTasks';
import { getCompanyKey, getOfficeId, getUserId } from '@/foundation/storage/sessionGetters';
import { CONTROL_NAMES } from '@/orders/requests/orderRecords';
import { loadUsers } from '@/session/referenceLoading';
import { readOffice } from './readOffice';
import type { Asker, SyncedTable } from './syncedTables';

/**
 * Reads the VIEW_ALL_INSPECTIONS privilege. The user's row may be missing at the first sync; it is loaded then, or
 * other users' events would be filtered out.
 */
async function seesAllInspections(userId: string): Promise<boolean> {
  if ((await fetchUserById(userId)).length === 0) await loadUsers();
  return (await fetchUserById(userId))[0]?.privileges?.VIEW_ALL_INSPECTIONS === 1;
}

export async function readAsker(): Promise<Asker> {
  const userId = await getUserId();
  return {
    userId,
    base: getApiBaseUrl(await getCompanyKey()),
    officeId: await getOfficeId(),
    seesAllInspections: await seesAllInspections(userId),
    since: dayjs().subtract(1, 'month').format(DATETIME_FORMAT),
  };
}

/** Throws on a malformed count: taken as zero pages, it would delete the whole local table. */
function readCount(answer: unknown): { pages: number; limit: number } {
  const { pages = -1, limit = 0 } = (answer ?? {}) as { pages?: number; limit?: number };
  if (!Number.isInteger(pages) || pages < 0 || (pages > 0 && !(limit > 0)))
    throw new Error('The answer is no count');
  return { pages, limit };
}

const SHARED_ROWS = 10;

/**
 * Where the pages begin. While others delete records, the later ones move up and could slip past between two pages, so
 * each page repeats the last rows of the one before.
 */
function pageStarts({ pages, limit }: { pages: number; limit: number }): number[] {
  if (pages < 2) return pages ? [0] : [];
  const step = limit - Math.min(SHARED_ROWS, Math.floor(limit / 2));
  const last = Math.ceil(((pages - 1) * limit) / step);
  return Array.from({ length: last + 1 }, (_, page) => page * step);
}

interface Selection {
  countUrl: string;
  pageUrl: (paging: string) => string;
}

const joined = (...parts: (string | undefined)[]) => parts.filter(Boolean).join('&');

/** The count URL and page URLs for a whole table or for the rows of the given orders, with one more condition. */
function selectionOf(
  table: SyncedTable,
  asker: Asker,
  orderIds?: readonly number[],
  condition?: string,
): Selection {
  const address = asker.base + table.path;
  const own = orderIds ? `$filter=orderId in {${orderIds.join()}}` : table.query?.(asker);
  const query = condition && own ? `${own} and ${condition}` : (own ?? (condition && `$filter=${condition}`));
  const expand = table.expand && `$expand=${table.expand}`;
  const select = table.select && `$select=${table.select}`;
  const counted = joined(expand, query);
  return {
    countUrl: `${address}/count${counted && `?${counted}`}`,
    pageUrl: (paging) =>
      `${address}?${table.layout === 'queryFirst' ? joined(query, paging) : joined(expand, paging, select, query)}`,
  };
}

const controlsUrl = (table: SyncedTable, { base }: Asker, orderIds: readonly number[]) =>
  `${base}${table.path}?${[
    ...orderIds.map((id) => `orderIds[]=${id}`),
    ...CONTROL_NAMES.map((name) => `controlNames[]=${name}`),
  ].join('&')}`;

/** A failed count request, with its URL. */
export class FailedCount extends Error {
  readonly url: string;

  constructor(url: string, cause: unknown) {
    super(String(cause), { cause });
    this.url = url;
  }
}

/** A record to be asked for by its value of `soughtBy`, and its order. */
export interface Sought {
  value: Value;
  orderId: number;
}

const SOUGHT_AT_ONCE = 50;
/** More than that many records have. Without a limit the office may cut the list at one of its own. */
const WHOLE_LIST = '$skip=0&$limit=500';

/** The URLs that list single records of a table, as far as they meet the conditions of its pages. */
export const soughtUrls = (table: SyncedTable, asker: Asker, sought: readonly Sought[]): string[] =>
  chunkArray(sought, SOUGHT_AT_ONCE).map((chunk) => {
    const orderIds = table.idsPerChunk ? [...new Set(chunk.map(({ orderId }) => orderId))] : undefined;
    const condition = `${table.soughtBy} in {${chunk.map(({ value }) => value).join()}}`;
    return selectionOf(table, asker, orderIds, condition).pageUrl(WHOLE_LIST);
  });

/**
 * The URLs of a table's pages, in order. Tables with `idsPerChunk` are filtered by `orderIds`, by so few at a time
 * that their rows fit on one page. Rejects with a `FailedCount` when a count request fails.
 */
export async function pageUrls(
  table: SyncedTable,
  asker: Asker,
  orderIds: readonly number[] = [],
  signal = new AbortController().signal,
): Promise<string[]> {
  const chunks = table.idsPerChunk ? chunkArray(orderIds, table.idsPerChunk) : [undefined];
  if (table.layout === 'ids') return chunks.map((ids) => controlsUrl(table, asker, ids ?? []));
  let failure: FailedCount | undefined;
  const urlsOf = async (ids: readonly number[] | undefined): Promise<string[]> => {
    if (failure) return [];
    const { countUrl, pageUrl } = selectionOf(table, asker, ids);
    try {
      const { pages, limit } = readCount(await readOffice(countUrl, signal));
      // Between two pages an order could lose some of its fees, or show both its old and its new ones.
      if (pages > 1 && ids && ids.length > 1) {
        const parts = chunkArray(ids, Math.ceil(ids.length / pages));
        return (await runTasks(parts, 1, urlsOf)).results.flat();
      }
      return pageStarts({ pages, limit }).map((start) => pageUrl(`$skip=${start}&$limit=${limit}`));
    } catch (error) {
      failure ??= new FailedCount(countUrl, error);
      return [];
    }
  };
  const { results } = await runTasks(chunks, table.inFlight, urlsOf);
  if (failure) {
    logError(`${table.urlList} api call error => ${failure.message}`);
    throw failure;
  }
  return results.flat();
}
