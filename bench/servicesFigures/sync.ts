/*
 * Times the phone's sync with the large company, both the first one and one that finds nothing
 * new. A recorded first sync supplies the requests that the bare sides repeat, and both figures
 * share that recording. For the first sync the bare side writes each page with a single SQL
 * statement; for the other it parses the answers and reads every synced table.
 */
import { db } from '@/database/db';
import { runTasks } from '@/foundation/runTasks';
import { setData } from '@/foundation/storage/keyValueStorage';
import { NEW_APP_INSTALLED_OR_ALREADY_INSTALLED } from '@/foundation/storage/storageKeys';
import { loadUsers } from '@/session/referenceLoading';
import { copiedTable } from '@/sync/copiedTable';
import { syncDatabase } from '@/sync/syncDatabase';
import { type SyncedTable, syncedTables } from '@/sync/syncedTables';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { signIn, startServices } from '../../tests/support/services';
import { figure } from '../figure';

const user = { id: 'whoever has signed in' };

async function sync(isFirst: boolean): Promise<void> {
  // The two marks must agree, as together they tell the sync whether this phone is new.
  setData('loginSyncCompleted', isFirst ? 'start' : 'completed');
  setData(NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, isFirst ? 'NEW' : 'OLD');
  await syncDatabase.sync(() => undefined, user);
  // The sync reports a failure through this field, so without the check a broken run would count
  // as a measurement.
  if (syncDatabase.failed) throw new Error('The sync failed');
}

async function emptyPhone(): Promise<void> {
  await freshDatabase();
  await loadUsers();
}

interface Request {
  url: string;
  headers: RequestInit['headers'];
  /** Set for the request of a page, not for that of a count. */
  table?: SyncedTable;
}

/**
 * The path must be followed directly by the question mark, so a request that goes on after the
 * path, or belongs to no synced table, gives undefined.
 */
const tableOf = (url: string): SyncedTable | undefined =>
  syncedTables.find(({ path }) => new RegExp(`/api${path}\\?`).test(url));

/** A phone before its first sync, and what that sync asks for. */
async function meetLargeCompany(): Promise<Request[]> {
  console.info = () => undefined;
  await startServices({ scenario: 'large' });
  await signIn();
  await emptyPhone();
  const requests: Request[] = [];
  const realFetch = globalThis.fetch;
  globalThis.fetch = (input, init) => {
    const url = String(input);
    // A request without a method is a GET, too. Others are passed on but not recorded, as the bare
    // sides could not repeat them from address and headers.
    if (!init?.method || init.method === 'GET')
      requests.push({ url, headers: init?.headers, table: tableOf(url) });
    return realFetch(input, init);
  };
  await sync(true);
  globalThis.fetch = realFetch;
  return requests;
}

/**
 * Builds one statement that copies a whole page. For columns a and b it selects `value ->> 'a',
 * value ->> 'b'` from the page's array, which lies under 'data' in the 'ids' layout and is the
 * whole answer otherwise. The table's first column is left out.
 */
const insertText = (table: SyncedTable) => {
  const names = copiedTable(table).names.slice(1);
  const list = table.layout === 'ids' ? "jsonb_each(?, '$.data')" : 'jsonb_each(?)';
  return `INSERT INTO ${table.name} (${names.join(', ')}) SELECT ${names.map((name) => `value ->> '${name}'`).join(', ')} FROM ${list}`;
};

const read = async ({ url, headers }: Request) => (await fetch(url, { headers })).text();

let requests: Promise<Request[]> | undefined;
const prepare = () => {
  // Recording takes a whole first sync, so its promise is kept for the second figure.
  requests ??= meetLargeCompany();
  return requests;
};

export const firstSync = figure({
  name: 'First sync of 50,000 orders',
  prepare,
  reset: emptyPhone,
  work: () => sync(true),
  async bare(asked) {
    const texts = new Map(syncedTables.map((table) => [table, insertText(table)]));
    const { failed } = await runTasks(asked, 5, async (request) => {
      const text = await read(request);
      // Answers without a table are fetched but not stored. The lookup by object works because
      // `tableOf` returns the very entries of `syncedTables` that are the map's keys.
      if (request.table) await db.run(texts.get(request.table) ?? '', [text]);
    });
    if (failed.length > 0) throw failed[0]?.error;
  },
});

export const syncWithoutNews = figure({
  name: 'Sync of 50,000 orders without news',
  async prepare() {
    const asked = await prepare();
    // The recording or the other figure may have left any state behind, so the phone is emptied
    // and synced in full. Only then does the measured sync have nothing to fetch anew.
    await emptyPhone();
    await sync(true);
    return asked;
  },
  work: () => sync(false),
  async bare(asked) {
    const { failed } = await runTasks(asked, 5, async (request) => JSON.parse(await read(request)));
    if (failed.length > 0) throw failed[0]?.error;
    for (const { name } of syncedTables) await db.run(`SELECT * FROM ${name}`);
  },
});
