/**
 * The app as it runs on one phone, and what its user does in it. The file is loaded anew for each phone and each
 * start, so import only types from it.
 */
import { loadReportSync } from '@field-app/report-writer/sync';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import type { EventEdit, EventRequest } from '@/calendar/events/eventRequest';
import { db } from '@/database/db';
import { fetchEventById, fetchEventsByIntId } from '@/database/tables/eventTable';
import { fetchSyncs } from '@/database/tables/syncTable';
import { updateDB } from '@/database/updateDB';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { isOnline } from '@/foundation/isOnline';
import { getConfigFromFirebase, initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import type { OrderFilledData, OtherEventFilledData } from '@/orders/drafts/drafts';
import { extractedData } from '@/orders/drafts/extractedData';
import { orderEditRequest, withoutUnread } from '@/orders/drafts/orderEditRequest';
import { allHeldChanges } from '@/orders/offline/heldChanges';
import type { Outcome } from '@/orders/outcome';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { type EditOrderRequestType, newOrderRequest } from '@/orders/requests/orderBody';
import { files } from '@/platform/files';
import { setNetwork as setDeviceNetwork } from '@/platform/network/index.node';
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
import { bookOrder } from '@/store/orders/drafts/bookOrder';
import {
  createOrder,
  createOrderClear,
  createOtherEvent,
  editOrder,
} from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { storeEditOrderValueInStore } from '@/store/orders/drafts/loadOrderDraft';
import { saveOrderEdit } from '@/store/orders/drafts/saveOrderEdit';
import { showHeldChanges } from '@/store/orders/heldChanges';
import { signIn } from '@/store/session/signIn';
import { syncDatabase } from '@/sync/syncDatabase';
import { OpenPage } from './openPage';

// Loaded now: later, `import()` would give the modules of the phone that was started last.
await loadReportSync();

const store = createStore();
const { dispatch } = store;
const user = () => store.getState().loggedInUser;

const page = new OpenPage(store);

export const openPage = (orderUUID: string) => page.open(orderUUID);
/** A push message of the office. */
export const hearChange = async (orderUUID: string) => page.bringUpToDate(orderUUID);

export function setNetwork(online: boolean): void {
  setDeviceNetwork(online);
  page.bringUpToDate();
}

// The false clock would outrun real files.
files.remove = async () => {};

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

type Steps = Partial<OrderFilledData>;
/** Is called with what the user saves, before the app sends or stores it. */
type OnSave = (request: EditOrderRequestType, loaded?: EditOrderRequestType) => void;

/** Whether an earlier booking had no answer: its draft is still there, and can be sent again. */
export const canBookAgain = async () => Boolean(store.getState().createOrder.filledData.BOOKING?.orderUUID);

/** Without `enter` the user presses the button of the last booking once more. */
export async function book(onSave: OnSave, enter?: (draft: OrderFilledData) => Steps): Told {
  const draft = () => store.getState().createOrder.filledData;
  if (enter) {
    dispatch(createOrderClear());
    dispatch(fillDraft(createOrder, enter(draft())));
  }
  const request = newOrderRequest();
  await extractedData(request, draft(), draft().FEES.orderFees);
  let isNoted = false;
  const stop = store.subscribe(() => {
    const { orderUUID } = draft().BOOKING ?? {};
    if (orderUUID && !isNoted) onSave({ ...request, orderUUID });
    isNoted ||= Boolean(orderUUID);
  });
  const { order } = await dispatch(bookOrder()).finally(stop);
  return order?.id;
}

/** Orders with changes that can't be sent until the user decides. */
export const heldOrders = async () =>
  (await allHeldChanges()).flatMap(({ orderUUID, waiting }) => (waiting ? orderUUID : []));
/**
 * The orders of which the user is told that fees were left out, that a service is no longer offered, or that somebody whose
 * details he has changed is no longer on them.
 */
export async function toldOrders() {
  const all = await allHeldChanges();
  return {
    fees: all.flatMap(({ orderUUID, leftOut }) => (leftOut ? orderUUID : [])),
    services: all.flatMap(({ orderUUID, waiting }) => (waiting?.retired.length ? orderUUID : [])),
    people: all.flatMap(({ orderUUID: id, replaced }) => (replaced ? { id, text: replaced.join('\n') } : [])),
  };
}

/** Fills the draft of an edit, and keeps what can't be sent. False when the app refuses the edit. */
export async function beginEdit(uuid: string): Promise<boolean> {
  const timer = setInterval(backOutOfAlert, 1000);
  return dispatch(storeEditOrderValueInStore(uuid)).finally(() => clearInterval(timer));
}

/** By order: the steps that the last edit has changed, as they were before. */
const stepsBefore = new Map<string, Steps>();

/** Changes the steps of the edit that has begun, and saves it. `enter` gives nothing when there is nothing to change. */
export async function saveEdit(
  onSave: OnSave,
  enter: (draft: OrderFilledData, before: Steps | undefined) => Steps | undefined,
): Told {
  const draft = () => store.getState().editOrder.filledData;
  const { orderUUID, loaded } = draft().EDIT_SETTINGS ?? {};
  const steps = orderUUID && enter(draft(), stepsBefore.get(orderUUID));
  if (!steps || !loaded?.request) return undefined;
  const before = Object.keys(steps).map((step) => [step, draft()[step as keyof Steps]]);
  stepsBefore.set(orderUUID, Object.fromEntries(before));
  dispatch(fillDraft(editOrder, steps));
  const request = await orderEditRequest(orderUUID, draft());
  onSave(withoutUnread(request, loaded), withoutUnread(loaded.request, loaded));
  return (await dispatch(saveOrderEdit(orderUUID))).success ? orderUUID : undefined;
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
    else if (!/^(Fees|No Longer)/.test(title))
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
