/*
 * Times calendar edits and the attaching of an order on a phone that has completed its first sync.
 * The download yields the store, the first series and one order, and consecutive figures of the
 * same scenario reuse it. As they share one database, the series figures clear what the previous
 * round left before they run again.
 */
import { editSeriesOffline } from '@/calendar/events/editEventOffline';
import { db } from '@/database/db';
import { setData } from '@/foundation/storage/keyValueStorage';
import { NEW_APP_INSTALLED_OR_ALREADY_INSTALLED } from '@/foundation/storage/storageKeys';
import { insertRows } from '@/platform/sqlite';
import { newUuid } from '@/platform/uuid';
import { changeEvent } from '@/store/calendar/events/saveEventEdit';
import { attachOrder } from '@/store/calendar/services/attachedOrder';
import { createStore } from '@/store/createStore';
import { fetchInspectionDetailByUUID } from '@/store/orders/details';
import { readOrderExtras } from '@/store/orders/orderExtras';
import { updateAllEventLiveToLocal } from '@/sync/refreshes';
import { syncDatabase } from '@/sync/syncDatabase';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { signIn, startServices } from '../../tests/support/services';
import { figure } from '../figure';

type Scenario = 'standard' | 'large';
const USER = { id: 'whoever has signed in' };

/** A phone after its first sync, and an edit of its first series. */
async function download(scenario: Scenario) {
  console.info = () => undefined;
  await startServices({ scenario });
  await signIn();
  await freshDatabase();
  // Both marks have to be set before the sync starts, as they present the phone as a new
  // installation.
  setData('loginSyncCompleted', 'start');
  setData(NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, 'NEW');
  await syncDatabase.sync(() => undefined, USER);
  // An event whose recurringId equals its own intId is the head of a series.
  const [first = {}] = (await db.run('SELECT * FROM Event WHERE recurringId = intId')).rows;
  const [order] = (await db.run('SELECT id FROM TOrder WHERE orderId = 1003')).rows;
  const times = { startDate: '2040-01-01 09:00:00', endDate: '2040-01-01 10:00:00' };
  const edit = {
    ...times,
    eventId: String(first.id),
    title: 'Daily talk',
    isRecurring: 1,
    recurringDate: '2040-01-14',
  };
  return { store: createStore(), first, edit, order: { id: String(order?.id), orderId: 1003 } };
}

let phone: { scenario: Scenario; ready: ReturnType<typeof download> } | undefined;

/** Figures that follow each other share a phone: the large download takes minutes. */
function prepare(scenario: Scenario) {
  // Only the latest phone is kept. With the large figures in a row and the standard one apart, two
  // downloads are enough; alternating scenarios would download at every change. The promise is
  // stored at once, so a second caller waits for the same download.
  if (phone?.scenario !== scenario) phone = { scenario, ready: download(scenario) };
  return phone.ready;
}

/**
 * From 2040-01-01 to 2049-12-31 there are 10 × 365 days and the leap days of 2040, 2044 and 2048.
 */
const DAYS_OF_TEN_YEARS = 3653;

export const offlineSeriesEdit = figure({
  name: 'events: offline series edit, ten years',
  prepare: () => prepare('large'),
  // Removes the series except its head, which the edit starts from. The copies written by the bare
  // side carry the head's recurringId, so they go as well.
  reset: ({ first }) =>
    db.run('DELETE FROM Event WHERE recurringId = ? AND id <> ?', [Number(first.intId), String(first.id)]),
  work: ({ edit }) => editSeriesOffline({ ...edit, recurringDate: '2049-12-31' }),
  // localId is left out, as all copies would otherwise repeat the head's value. Replacing id and
  // intId keeps their places in the object, so the values stay in the order of `Object.keys(row)`.
  bare({ first: { localId: _, ...row } }) {
    const rows = Array.from({ length: DAYS_OF_TEN_YEARS }, (_, index) =>
      Object.values({ ...row, id: newUuid(), intId: 9_000_000 + index }),
    );
    return db.writeTransaction((tx) => insertRows(tx, 'Event', Object.keys(row), rows));
  },
});

export const onlineSeriesEdit = figure({
  name: 'events: online series edit',
  prepare: () => prepare('large'),
  // with an edit in the queue, this one would stay on the phone, too
  reset: () => db.run('DELETE FROM Sync'),
  async work({ store, edit }) {
    const { success, message } = await store.dispatch(changeEvent(edit, true));
    // A refusal arrives as a result, not as an exception, and would otherwise be timed as a quick
    // success.
    if (!success) throw new Error(message);
  },
  bare: ({ store }) => updateAllEventLiveToLocal(USER, store.dispatch),
});

/** Compare the times of the two scenarios: neither step may grow with the company. */
const attaching = (scenario: Scenario) =>
  figure({
    name: `events: open and attach an order, ${scenario}`,
    prepare: () => prepare(scenario),
    times: 10,
    // Opening needs the order's id for the details and its orderId for the extras; attaching
    // follows once both have loaded.
    async work({ store, order }) {
      await store.dispatch(fetchInspectionDetailByUUID(order.id));
      await readOrderExtras(order.orderId);
      const { success, message } = await store.dispatch(attachOrder(order));
      if (!success) throw new Error(message);
    },
    bare: ({ order }) => db.run('SELECT * FROM TOrder WHERE id = ?', [order.id]),
  });

export const largeAttaching = attaching('large');
export const standardAttaching = attaching('standard');
