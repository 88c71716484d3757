/**
 * The app as it runs on one phone, and what its user does in it. The file is loaded anew for each phone and each
 * start, so import only types from it.
 */
import { loadReportSync } from '@field-app/report-writer/sync';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import type { EventEdit, EventRequest } from '@/calendar/events/eventRequest';
import { db } from '@/database/db';
import { fetchEventById, fetchEventsByIntId } from '@/database/tables/eventTable';
import { fetchSyncById, fetchSyncs } from '@/database/tables/syncTable';
import { updateDB } from '@/database/updateDB';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { isOnline } from '@/foundation/isOnline';
import { getConfigFromFirebase, initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import type { OtherEventFilledData } from '@/orders/drafts/drafts';
import { withoutUnread } from '@/orders/drafts/orderEditRequest';
import { readOrderDraft } from '@/orders/drafts/readOrderDraft';
import { allHeldChanges, canBeMended, readHeldChanges } from '@/orders/offline/heldChanges';
import { editOrderOffline } from '@/orders/offline/offlineEdit';
import { createOrderOffline } from '@/orders/offline/offlineOrder';
import type { BegunEdit } from '@/orders/offline/waitingOrder';
import type { Outcome } from '@/orders/outcome';
import { isAccepted } from '@/orders/requests/acceptedAnswer';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import type { CreateOrderRequestType, EditOrderRequestType } from '@/orders/requests/orderBody';
import { processCreateOrder, processEditOrder } from '@/orders/requests/orderWrites';
import { setNetwork } from '@/platform/network/index.node';
import { backOutOfAlert, currentNotices, pressAlertButton } from '@/platform/notices';
import { remoteSettings } from '@/platform/remoteSettings';
import { isFirstSyncPending, runFirstSync } from '@/screens/SyncBlocker/firstSync';
import { bookEvent } from '@/store/calendar/events/bookEvent';
import { deleteEventHandler, deleteInspectionHandler } from '@/store/calendar/events/deleteAppointment';
import { changeEvent } from '@/store/calendar/events/saveEventEdit';
import { createStore, restoreStore } from '@/store/createStore';
import {
  cancelInspection,
  reActivateInspection,
  scheduleInspection,
  unscheduledInspection,
} from '@/store/orders/changes/changeSchedule';
import { logPayment } from '@/store/orders/changes/logPayment';
import { addNote } from '@/store/orders/changes/orderNotes';
import { createOtherEvent } from '@/store/orders/drafts/draftSlices';
import { holderOfEdit } from '@/store/orders/drafts/loadOrderDraft';
import { isStored } from '@/store/orders/drafts/saveOrderEdit';
import { showHeldChanges } from '@/store/orders/heldChanges';
import { refreshOrder } from '@/store/orders/refreshOrder';
import { signIn } from '@/store/session/signIn';
import { syncDatabase } from '@/sync/syncDatabase';

// Loaded now: later, `import()` would give the modules of the phone that was started last.
await loadReportSync();

const store = createStore();
const { dispatch } = store;
const user = () => store.getState().loggedInUser;

export { setNetwork };

/** `show` gets the result of each sync and refresh, as the user sees it. */
export async function start(online: boolean, show: (state: string) => void): Promise<void> {
  setNetwork(online);
  let known = '';
  store.subscribe(() => {
    const state = String(store.getState().params.params.isSyncing);
    if (state !== known) show(state);
    known = state;
  });
  await Promise.all([remoteSettings.load(), restoreStore(store), updateDB()]);
  await initializeFirebaseConfig().catch(() => undefined);
}

/** Presses the first button of every open alert. */
function pressAlerts(): void {
  for (;;) {
    const [button] = currentNotices().alert?.buttons ?? [];
    if (!button) return;
    pressAlertButton(button);
  }
}

/** Tries once to sign in, if the user is not signed in. Whether the user is signed in afterwards. */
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

/** The result of a save as the user sees it: the record's UUID, or nothing when it failed. */
type Told = Promise<string | undefined>;

/**
 * Whether an edit is made on the phone: offline, and also while an earlier change of the order or event waits to be
 * sent.
 */
const isOnPhone = async (uuid: string) => (await holderOfEdit(uuid)) === 'phone';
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

export const shownOrder = async (uuid: string): Promise<EditOrderRequestType | undefined> =>
  (await readOrderDraft(uuid, 'phone').catch(() => undefined))?.EDIT_SETTINGS?.loaded?.request;

/** Orders with changes that can't be sent until the user decides. */
export const heldOrders = async () =>
  (await allHeldChanges()).flatMap(({ orderUUID, waiting }) => (waiting ? orderUUID : []));

/** The order as an edit loads it when it begins. Nothing when the app refuses the edit. */
async function load(uuid: string, from: 'office' | 'phone') {
  const { waiting } = (await readHeldChanges(uuid)) ?? {};
  const draft = await readOrderDraft(uuid, from).catch(() => undefined);
  const loaded = draft?.EDIT_SETTINGS?.loaded;
  const isRefused = loaded?.unread?.includes('services') || (waiting && !canBeMended(waiting));
  return isRefused ? undefined : loaded;
}

/** Which parts an edit may change. */
export async function editableParts(uuid: string): Promise<{ fees: boolean } | undefined> {
  const loaded = await load(uuid, await holderOfEdit(uuid));
  return loaded && { fees: !loaded.unread?.includes('fees') };
}

/** The order as an edit loads it when it begins, from the office or, while that can't be, from the phone. */
export async function beginEdit(uuid: string): Promise<BegunEdit | undefined> {
  const holder = await holderOfEdit(uuid);
  const loaded = await load(uuid, holder);
  return (
    loaded?.request && {
      loaded: withoutUnread(loaded.request, loaded),
      isFromOffice: holder === 'office',
    }
  );
}

/** The user looks at what can't be sent, and presses one of the buttons each time. Gives the orders and the buttons. */
export async function decideUnsent(index: number): Promise<{ id: string; pressed: string }[]> {
  const decided: { id: string; pressed: string }[] = [];
  const held = await heldOrders();
  const timer = setInterval(() => {
    const { buttons = [], title = '' } = currentNotices().alert ?? {};
    const button = buttons[index % buttons.length];
    if (!button) return;
    // the last Discard came too late
    if (title === 'Changes Not Discarded') decided.at(-1)!.pressed = button.text;
    else if (!title.startsWith('Fees'))
      decided.push({ id: held[decided.length] ?? '', pressed: button.text });
    pressAlertButton(button);
  }, 1000);
  try {
    await dispatch(showHeldChanges());
  } finally {
    clearInterval(timer);
  }
  return decided;
}

/**
 * Before an edit on the phone, `onOfflineEdit` gets the order as the user saw it, and whether a change of it waits.
 * `begun` is how the edit began, if time has passed since.
 */
export async function edit(
  order: EditOrderRequestType,
  onOfflineEdit: (before: EditOrderRequestType, waits: boolean) => void,
  earlier?: BegunEdit,
): Told {
  const begun = earlier ?? (await beginEdit(order.orderUUID));
  if (!begun) return undefined;
  if (!begun.isFromOffice || (await isOnPhone(order.orderUUID))) {
    // not awaited: no other transaction may come between this one and the edit's
    void db.readOnlyTransaction(async (tx) => {
      const waits = (await fetchSyncById(order.orderUUID, tx)).some(({ synced }) => !synced);
      onOfflineEdit(begun.loaded, waits);
    });
    const edited = await editOrderOffline(order, begun).catch(() => null);
    syncIfOnline();
    return edited?.id;
  }
  const answer = await processEditOrder(order).catch(() => undefined);
  // also without an answer: the order may be stored all the same
  void dispatch(refreshOrder(order.orderUUID));
  return isStored(answer) ? answer.id : undefined;
}

/** Presses again after a failure. When the app asks whether to send the same thing again, the answer is no. */
async function pressTwice(press: () => Promise<Outcome>): Promise<boolean> {
  const timer = setInterval(backOutOfAlert, 1000);
  try {
    return (await press()).success || (await press()).success;
  } finally {
    clearInterval(timer);
  }
}

export const writeNote = (order: ShownOrder, text: string): Promise<boolean> =>
  pressTwice(() => dispatch(addNote(order, { text, owner: false, inspector: true, manager: false })));

export function pay(order: ShownOrder, amount: number): Promise<boolean> {
  const attempt = {};
  return pressTwice(() =>
    dispatch(logPayment(order, { method: 'cash', amount: String(amount), notes: '', attempt })),
  );
}

const CHANGES = { cancelInspection, reActivateInspection, unscheduledInspection, scheduleInspection };
type ScheduleChange = keyof typeof CHANGES;

export async function changeSchedule(change: ScheduleChange, uuid: string): Told {
  const changed = dispatch(CHANGES[change](uuid));
  pressAlerts();
  // later it may ask about changes that can't be sent: they are kept
  const timer = setInterval(backOutOfAlert, 1000);
  return (await changed.finally(() => clearInterval(timer))).success ? uuid : undefined;
}

export const deleteOrder = async (uuid: string): Told =>
  (await dispatch(deleteInspectionHandler({ id: uuid }))).success ? uuid : undefined;

export async function createEvent(event: EventRequest): Told {
  const steps: Omit<OtherEventFilledData, 'EDIT_SETTINGS'> = {
    OTHER_EVENT_DESCRIPTION: { eventName: event.title, eventDescription: event.description },
    OTHER_EVENT_SCHEDULES: { startDateTime: event.startDate, endDateTime: event.endDate },
    OTHER_EVENT_RECURRENCE: { recurrenceId: event.isRecurring },
    OTHER_EVENT_RECURRENCE_END_DATE: { recurrenceEndDate: event.recurringDate ?? undefined },
    SENT: {},
  };
  for (const [orderStep, data] of Object.entries(steps))
    dispatch(createOtherEvent({ orderStep, data } as Parameters<typeof createOtherEvent>[0]));
  return (await dispatch(bookEvent())).event?.id;
}

const eventEdit =
  (isSeries: boolean) =>
  async (edit: EventEdit): Told => {
    const outcome = await dispatch(changeEvent(edit, isSeries)).catch(() => undefined);
    return outcome?.success ? edit.eventId : undefined;
  };
export const editEvent = eventEdit(false);

/** As on the screen, an edit of a series starts from its first event. */
export async function editSeries(edit: EventEdit): Told {
  const [event] = await fetchEventById(edit.eventId);
  const [first] = await fetchEventsByIntId(event?.recurringId ?? 0);
  return first && eventEdit(true)({ ...edit, eventId: first.id });
}

export async function deleteEvent(uuid: string, wholeSeries: boolean): Told {
  const [event] = await fetchEventById(uuid);
  if (!event) return undefined;
  const outcome = await dispatch(deleteEventHandler(event as unknown as CalendarEvent, wholeSeries));
  return outcome.success ? uuid : undefined;
}
