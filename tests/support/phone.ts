/*
 * Sets up a phone for sync tests: it starts the local services, signs in, rebuilds the database
 * and returns helpers bound to that setup. Through them a test runs a sync, looks at the local
 * tables and the queue, reads or changes the office's records and injects faults. Actions go to a
 * recording `dispatch` instead of a store. The database and `syncDatabase` are shared modules, so
 * what one test leaves there reaches the next unless `settle` or `close` clears it.
 */
import { vi } from 'vitest';
import { db, type Row } from '@/database/db';
import { fetchUserById } from '@/database/tables/userTable';
import { setData } from '@/foundation/storage/keyValueStorage';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { type CreateOrderRequestType, newOrderRequest } from '@/orders/requests/orderBody';
import { setNetwork } from '@/platform/network/index.node';
import { loadUsers } from '@/session/referenceLoading';
import type { SyncUser } from '@/sync/reportWriterStep';
import { syncDatabase } from '@/sync/syncDatabase';
import { freshDatabase } from './freshDatabase';
import { signIn, startServices, type TestServices } from './services';

type Scenario = Parameters<typeof startServices>[0];

/** Keeps the log of a test out of its output. */
export function quiet(): void {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
}

/** For tests: a phone with a signed-in user, beside the local services. */
export async function openPhone(options: Scenario = { scenario: 'empty' }, email = 'owner@example.com') {
  quiet();
  const services: TestServices = await startServices(options);
  await signIn(email);
  // This drops the tables, so the users are loaded after it and looked up last.
  await freshDatabase();
  await loadUsers();
  setData('loginSyncCompleted', 'completed');
  const [found] = await fetchUserById(await getUserId());
  const user = found as SyncUser;

  /** What the store was told: flags as "isSyncing true", other actions by their type. */
  const said: string[] = [];
  // Stands in for the store's `dispatch`: it only appends to `said`, in the order of the calls. An
  // action without a payload or label is recorded by its type.
  const dispatch = ({ type, payload }: { type: string; payload?: unknown }) => {
    const { label, value } = (payload ?? {}) as { label?: string; value?: string };
    said.push(label ? `${label} ${value}` : type);
  };
  const rows = async (sql: string, ...args: (string | number)[]): Promise<Row[]> =>
    (await db.run(sql, args)).rows;

  return {
    services,
    user,
    said,
    dispatch,
    rows,
    sync: () => syncDatabase.sync(dispatch, user),
    retry: () => syncDatabase.retrySync(dispatch, user),
    queue: () => rows('SELECT process, tableName, intId, id FROM Sync ORDER BY localId'),
    /** What the office has of it, deleted records among them. */
    office: (entity: string, query = ''): Promise<Record<string, never>[]> =>
      services.control('GET', `/records/${entity}?${query}`),
    // Makes a change at the office as another user, by default not the one signed in on the phone,
    // so that a sync has something to fetch.
    act: (method: string, path: string, body: object = {}, as = 'office@example.com') =>
      services.control<Record<string, never>>('POST', '/act', { as, method, path, body }),
    fault: (method: string, path: string, fault: object) =>
      services.control('POST', '/faults', { match: { service: 'office', method, path }, ...fault }),
    /** The changes that were sent to the office since the last look. */
    async sent(): Promise<string[]> {
      // The requests are read before they are cleared, so a second call returns only what came
      // after the first.
      const all = await services.requests('office');
      await services.control('DELETE', '/requests');
      // Each request is a text that starts with its method: `POST /orders` stays, `GET /orders` is
      // dropped.
      return all.filter((request) => /^(POST|PUT|DELETE) /.test(request));
    },
    /** Removes what a test leaves: the faults of the services, and the queue. */
    async settle() {
      quiet();
      await services.control('DELETE', '/faults');
      await db.run('DELETE FROM Sync');
    },
    async close() {
      // The sync is stopped while the services still run; closing them first could make a running
      // cycle fail.
      await syncDatabase.stop();
      // `syncDatabase` outlives this phone, so the flag would otherwise still be set for the next
      // one.
      syncDatabase.isBlockerShown = false;
      setNetwork(null);
      await services.close();
    },
  };
}

export type Phone = Awaited<ReturnType<typeof openPhone>>;

/** An order as the booking steps request it, from what the phone knows. */
export async function orderRequest(
  { rows, user }: Phone,
  more: Partial<CreateOrderRequestType> = {},
): Promise<CreateOrderRequestType> {
  // A query without rows gives `{}`, so its `id` becomes the text "undefined" instead of throwing
  // here.
  const first = async (sql: string) => (await rows(sql))[0] ?? {};
  const fee = await first("SELECT id FROM Fee WHERE name = 'Inspection Fee'");
  const service = await first("SELECT id FROM Service WHERE name <> 'Pay at Close' ORDER BY sid");
  // Later spreads win: the values below replace the defaults, and `more` replaces both. The merge
  // is shallow, so `{ fees: [] }` removes the inspection fee, and a given `client` replaces the
  // whole client.
  return {
    ...newOrderRequest(),
    orderTypeId: String((await first('SELECT id FROM OrderType')).id),
    state: String((await first("SELECT id FROM State WHERE abbreviation = 'OR'")).id),
    date: '2030-05-02 09:00:00',
    duration: 90,
    scheduledDate: '2030-04-01 08:00:00',
    createdDate: '2030-04-01 08:00:00',
    isInProgress: 0,
    squareFeet: 2150,
    yearBuilt: '1987',
    addressLine1: '12 Harbor Lane',
    city: 'Portland',
    zip: '97201',
    client: { first: 'Nora', last: 'Quinn', email: 'nora@example.com', mobilePhone: '5035550101' },
    servicesId: [String(service.id)],
    inspector1Id: user.id,
    createdById: user.id,
    fees: [{ id: String(fee.id), name: 'Inspection Fee', price: 250, warning: false }],
    ...more,
  };
}
