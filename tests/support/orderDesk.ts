import { vi } from 'vitest';
import { db, type Row } from '@/database/db';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { setNetwork } from '@/platform/network/index.node';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { type AppStore, createStore } from '@/store/createStore';
import { fetchInspectionDetailByUUID } from '@/store/orders/details';
import { getUserPrivileges } from '@/store/session/referenceData';
import { onUser } from '@/store/slices';
import { syncDatabase } from '@/sync/syncDatabase';
import { quiet } from './phone';
import { copyOffice } from './phoneCopy';
import { signIn, startServices } from './services';

type Sent = { method: string; path: string; body: Record<string, unknown> };
type OfficeOrder = {
  id: string;
  orderId: number;
  date: string;
  scheduledDate: string | null;
  deleted?: boolean;
};
// biome-ignore lint/suspicious/noExplicitAny: the records of every entity, as the office keeps them
type OfficeRecord = any;

/** For tests: a user with all rights works on the company's orders, beside the local services. */
export async function openOrderDesk() {
  quiet();
  const services = await startServices();
  await signIn();
  await copyOffice();
  const [user] = (await db.run("SELECT * FROM User WHERE email = 'owner@example.com'")).rows;
  let store = createStore();

  const desk = {
    services,
    userIntId: Number(user?.intId),
    store: (): AppStore => store,
    /** Begins anew, with this order open on the screen. */
    async open(orderUUID: string): Promise<void> {
      quiet();
      await syncDatabase.stop();
      setNetwork(true);
      await services.control('DELETE', '/faults');
      await services.control('DELETE', '/requests');
      store = createStore();
      store.dispatch(
        onUser({ id: String(user?.id), intId: desk.userIntId, office: { id: '', name: 'Harborview' } }),
      );
      await store.dispatch(getUserPrivileges());
      await store.dispatch(fetchInspectionDetailByUUID(orderUUID));
    },
    shown: () => store.getState().inspectionDetailById.data,
    rows: async (sql: string, ...args: (string | number)[]): Promise<Row[]> => (await db.run(sql, args)).rows,
    queue: () => desk.rows('SELECT process, id, intId, uploadable, synced FROM Sync ORDER BY localId'),
    office: (entity: string, query = ''): Promise<OfficeRecord[]> =>
      services.control('GET', `/records/${entity}?${query}`),
    /** Scheduled orders with a date ahead, the earliest first. The seeds hold many. */
    async orders(): Promise<[OfficeOrder, OfficeOrder, ...OfficeOrder[]]> {
      const all: OfficeOrder[] = await desk.office('order', 'isCancelled=false');
      const tomorrow = dayjs().add(1, 'day').format(DATETIME_FORMAT);
      return all
        .filter(({ scheduledDate, date, deleted }) => scheduledDate && !deleted && date > tomorrow)
        .sort((one, other) => one.orderId - other.orderId) as [OfficeOrder, OfficeOrder];
    },
    /** What was asked of the office besides reads. */
    async sent(): Promise<Sent[]> {
      const all = await services.control<Sent[]>('GET', '/requests?service=office');
      return all.filter(({ method }) => method !== 'GET');
    },
    fault: (method: string, path: string, fault: object) =>
      services.control('POST', '/faults', { match: { service: 'office', method, path }, ...fault }),
    /** Presses a button of the alert that shows; gives the alert's text. */
    async press(text: string): Promise<string> {
      const alert = await vi.waitUntil(() => currentNotices().alert);
      pressAlertButton(alert.buttons.find((button) => button.text === text)!);
      return `${alert.title} ${alert.message}`;
    },
    sync: () => syncDatabase.sync(store.dispatch, store.getState().loggedInUser),
    async close(): Promise<void> {
      // work that is not awaited may still fail
      quiet();
      await syncDatabase.stop();
      setNetwork(null);
      await services.close();
    },
  };
  return desk;
}

export type OrderDesk = Awaited<ReturnType<typeof openOrderDesk>>;
