/**
 * The app as it runs on one phone, with what its user does in it. It is loaded anew for each phone and each
 * start, so that only types may be imported from here.
 */
import { loadReportSync } from '@field-app/report-writer/sync';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import type { EditOtherEventRequestType } from '@/calendar/events/eventRequest';
import {
  type EventAnswer,
  processEditOtherEvent,
  processEditRecurringEvent,
} from '@/calendar/events/eventRequests';
import { isMadeOnPhone } from '@/calendar/events/isMadeOnPhone';
import { db, type Tx } from '@/database/db';
import {
  EDIT_RECURRENCE_EVENT_SYNC_PROCESS,
  EDIT_SINGLE_EVENT_SYNC_PROCESS,
  TABLE_EVENT,
} from '@/database/schema';
import {
  deleteEventByIntId,
  deleteEventByRecurringId,
  type EventRow,
  fetchEventById,
  smartInsertEvent,
  updateEvent,
} from '@/database/tables/eventTable';
import { fetchSyncById, fetchSyncs, insertSync } from '@/database/tables/syncTable';
import { upgradeDatabase } from '@/database/upgradeDatabase';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { isOnline } from '@/foundation/isOnline';
import {
  callPostAPI,
  getApiBaseUrl,
  getEventBaseUrl,
  getWithAccessToken,
} from '@/foundation/office/apiClient';
import { getConfigFromFirebase, initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import { getCompanyKey, getUserIntId } from '@/foundation/storage/sessionGetters';
import { nextNumber } from '@/orders/offline/moveProvisionalOrder';
import { createOrderOffline, editOrderOffline } from '@/orders/offline/offlineOrder';
import { waitingOrderRequest } from '@/orders/offline/waitingOrderRequest';
import { isAccepted } from '@/orders/requests/acceptedAnswer';
import type { CreateOrderRequestType, EditOrderRequestType } from '@/orders/requests/orderRequest';
import { processCreateOrder, processEditOrder } from '@/orders/requests/orderRequests';
import { setNetwork } from '@/platform/network/index.node';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { remoteSettings } from '@/platform/remoteSettings';
import { newUuid } from '@/platform/uuid';
import { isFirstSyncPending, runFirstSync } from '@/screens/SyncBlocker/firstSync';
import { deleteEventHandler, deleteInspectionHandler } from '@/store/calendar/events/deleteAppointment';
import { createStore, restoreStore } from '@/store/createStore';
import {
  cancelInspection,
  reActivateInspection,
  scheduleInspection,
  unscheduledInspection,
} from '@/store/orders/changeSchedule';
import { placeOfEdit } from '@/store/orders/loadOrderDraft';
import { refreshOrder } from '@/store/orders/refreshOrder';
import { isStored } from '@/store/orders/saveOrderEdit';
import { signIn } from '@/store/session/signIn';
import { liveToLocalGetEvent, updateAllEventLiveToLocal } from '@/sync/refreshes';
import { syncDatabase } from '@/sync/syncDatabase';

// Now, while `import()` still gives this phone's modules and not those of the phone that starts next.
await loadReportSync();

const store = createStore();
const { dispatch } = store;
const user = () => store.getState().loggedInUser;

export { setNetwork };

/** `show` hears how each sync and refresh ends, as the user sees it. */
export async function start(online: boolean, show: (state: string) => void): Promise<void> {
  setNetwork(online);
  let known = '';
  store.subscribe(() => {
    const state = String(store.getState().params.params.isSyncing);
    if (state !== known) show(state);
    known = state;
  });
  await Promise.all([remoteSettings.load(), restoreStore(store), upgradeDatabase()]);
  await initializeFirebaseConfig().catch(() => undefined);
}

/** The user agrees with whatever the app says. */
function pressAlerts(): void {
  for (;;) {
    const [button] = currentNotices().alert?.buttons ?? [];
    if (!button) return;
    pressAlertButton(button);
  }
}

/** Whether the user is signed in afterwards. He tries once. */
export async function logIn(companyKey: string, email: string): Promise<boolean> {
  pressAlerts();
  if (!user().id && isOnline() && getConfigFromFirebase('AUTH_DOMAIN'))
    await dispatch(signIn({ ck: companyKey, username: email, password: 'password' }));
  return Boolean(user().id);
}

export async function logOut(): Promise<void> {
  dispatch({ type: ON_LOGOUT, payload: {} });
  await syncDatabase.stop();
}

export async function sync(isRetry: boolean): Promise<void> {
  if (isRetry) await syncDatabase.retrySync(dispatch, user());
  else if (await isFirstSyncPending()) await dispatch(runFirstSync());
  else await syncDatabase.sync(dispatch, user());
}

export const rowsOf = async (table: string) => (await db.run(`SELECT * FROM ${table}`)).rows;
export const queue = async () => (await fetchSyncs()).filter(({ synced }) => !synced);

/** What the user is told after he has saved something: the record's UUID, or nothing when it failed. */
type Told = Promise<string | undefined>;

/** Changes that wait go first: an order or event that has one is changed on the phone. */
const isOnPhone = async (uuid: string) => (await placeOfEdit(uuid)) === 'phone';
const syncIfOnline = () => {
  if (isOnline()) void syncDatabase.sync(dispatch, user());
};

export async function book(order: CreateOrderRequestType): Told {
  if (!isOnline()) return (await createOrderOffline(order))?.id;
  const answer = await processCreateOrder(order);
  if (!isAccepted(answer, 'create') || !answer?.id) return undefined;
  void dispatch(refreshOrder(answer.id));
  return answer.id;
}

const readShown = (uuid: string, tx: Tx) =>
  waitingOrderRequest(uuid, true, tx) as Promise<EditOrderRequestType | undefined>;
export const shownOrder = (uuid: string) => db.readOnlyTransaction((tx) => readShown(uuid, tx));

/** Before an edit on the phone, `onOfflineEdit` gets the order as it was, and whether a change of it waits. */
export async function edit(
  order: EditOrderRequestType,
  onOfflineEdit: (before: EditOrderRequestType, waits: boolean) => void,
): Told {
  if (await isOnPhone(order.orderUUID)) {
    // not awaited: no other transaction may come between this one and the edit's
    void db.readOnlyTransaction(async (tx) => {
      const before = await readShown(order.orderUUID, tx);
      const waits = (await fetchSyncById(order.orderUUID, tx)).some(({ synced }) => !synced);
      if (before) onOfflineEdit(before, waits);
    });
    const edited = await editOrderOffline(order).catch(() => null);
    syncIfOnline();
    return edited?.id;
  }
  const answer = await processEditOrder(order).catch(() => undefined);
  // also without an answer: the order may be stored all the same
  void dispatch(refreshOrder(order.orderUUID));
  return isStored(answer) ? answer.id : undefined;
}

const CHANGES = { cancelInspection, reActivateInspection, unscheduledInspection, scheduleInspection };
export type ScheduleChange = keyof typeof CHANGES;

export async function changeSchedule(change: ScheduleChange, uuid: string): Told {
  const changed = dispatch(CHANGES[change](uuid));
  pressAlerts();
  return (await changed).success ? uuid : undefined;
}

export const deleteOrder = async (uuid: string): Told =>
  (await dispatch(deleteInspectionHandler({ id: uuid }))).success ? uuid : undefined;

type EventRequest = EditOtherEventRequestType & { startDate: string; endDate: string };

export async function createEvent(event: EventRequest): Told {
  if (!isOnline()) return undefined;
  const key = await getCompanyKey();
  const answer = await callPostAPI<EventAnswer>(getEventBaseUrl(key), event).catch(() => undefined);
  if (!isAccepted(answer, 'edit') || !answer?.id) return undefined;
  if (event.isRecurring) {
    const url = `${getApiBaseUrl(key)}/create-calender-recurring-event?eventUUId=${answer.id}`;
    await getWithAccessToken(url).catch(() => undefined);
    void updateAllEventLiveToLocal(user(), dispatch).catch(() => undefined);
  } else liveToLocalGetEvent(answer.intId ?? 0, dispatch);
  return answer.id;
}

const enqueue = (process: string, { id, intId }: EventRow, tx: Tx) =>
  insertSync({ tableName: TABLE_EVENT, process, id, intId, uploadable: true, synced: false }, tx);

/** The office would not know which event is meant. */
const mustSyncFirst = async (eventId: string) => {
  const [event] = await fetchEventById(eventId);
  return !event || isMadeOnPhone(event as unknown as CalendarEvent);
};

export async function editEvent(event: EventRequest & { eventId: string }): Told {
  if (await mustSyncFirst(event.eventId)) return undefined;
  if (!(await isOnPhone(event.eventId))) {
    const answer = await processEditOtherEvent(event).catch(() => undefined);
    if (!isAccepted(answer, 'edit') || !answer?.id) return undefined;
    liveToLocalGetEvent(answer.intId ?? 0, dispatch);
    return answer.id;
  }
  const ownerId = await getUserIntId();
  const edited = await db.writeTransaction(async (tx) => {
    const [row] = await fetchEventById(event.eventId, tx);
    if (!row) return undefined;
    const { title = '', description = '', startDate, endDate } = event;
    await updateEvent({ ...row, title, description, startDate, endDate, ownerId }, tx);
    await enqueue(EDIT_SINGLE_EVENT_SYNC_PROCESS, row, tx);
    return row.id;
  });
  syncIfOnline();
  return edited;
}

/** Gives a series new values and makes its later events anew, a week apart. */
export async function editSeries(event: EventRequest & { eventId: string; recurringDate: string }): Told {
  if (await mustSyncFirst(event.eventId)) return undefined;
  if (!(await isOnPhone(event.eventId))) {
    const answer = await processEditRecurringEvent(event).catch(() => undefined);
    // a series that has vanished is a success, too, but one without an id
    if (!isAccepted(answer, 'editSeries') || !answer?.id) return undefined;
    await updateAllEventLiveToLocal(user(), dispatch).catch(() => undefined);
    return event.eventId;
  }
  const ownerId = await getUserIntId();
  const edited = await db.writeTransaction(async (tx) => {
    const [before] = await fetchEventById(event.eventId, tx);
    if (!before) return undefined;
    if (before.recurringId) await deleteEventByRecurringId(before.recurringId, tx);
    await deleteEventByIntId(before.intId, tx);
    const { title, description, isRecurring, recurringDate } = event;
    const row = {
      ...before,
      title,
      description,
      isRecurring,
      recurringDate,
      ownerId,
      recurringId: before.intId,
    };
    const after = (moment: string, weeks: number) => dayjs(moment).add(weeks, 'week').format(DATETIME_FORMAT);
    for (let weeks = 0; after(event.startDate, weeks).slice(0, 10) <= recurringDate; weeks += 1) {
      const times = { startDate: after(event.startDate, weeks), endDate: after(event.endDate, weeks) };
      const ids = weeks > 0 && { id: newUuid(), intId: await nextNumber(TABLE_EVENT, 'intId', tx) };
      await smartInsertEvent([{ ...row, ...times, ...ids }], tx);
    }
    await enqueue(EDIT_RECURRENCE_EVENT_SYNC_PROCESS, before, tx);
    return before.id;
  });
  syncIfOnline();
  return edited;
}

export async function deleteEvent(uuid: string, wholeSeries: boolean): Told {
  const [event] = await fetchEventById(uuid);
  if (!event) return undefined;
  const outcome = await dispatch(deleteEventHandler(event as unknown as CalendarEvent, wholeSeries));
  return outcome.success ? uuid : undefined;
}
