import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { withChosenPeople } from '@/orders/drafts/chosenPeople';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { orderEditRequest, withoutUnread } from '@/orders/drafts/orderEditRequest';
import { reasonOf } from '@/orders/offline/changeTexts';
import { readHeldChanges } from '@/orders/offline/heldChanges';
import { editOrderOffline } from '@/orders/offline/offlineEdit';
import { fieldsChangedBy, fieldsOf, withSameAgent } from '@/orders/offline/orderFields';
import type { BegunEdit } from '@/orders/offline/waitingOrder';
import {
  done,
  FEES_ONLY_AT_OFFICE,
  NO_CONNECTION,
  NOT_STORED,
  NOT_UPDATED,
  noAnswer,
  notDone,
  ONLY_AT_OFFICE,
  type Outcome,
  TRY_AGAIN,
} from '@/orders/outcome';
import { isAccepted, refusalOf } from '@/orders/requests/acceptedAnswer';
import type { EditOrderRequestType } from '@/orders/requests/orderBody';
import { type OrderAnswer, processEditOrder } from '@/orders/requests/orderWrites';
import { sendChange } from '@/orders/requests/sendChange';
import { appFeedbackOrderEdited } from '@/session/appFeedback';
import { refreshOrder, showChangedOrder } from '@/store/orders/refreshOrder';
import type { AppThunk } from '@/store/thunks';
import { onceUnderLoader } from '@/store/underLoader';
import { syncDatabase } from '@/sync/syncDatabase';
import { editOrder, editOrderClear } from './draftSlices';
import { holderOfEdit } from './loadOrderDraft';

/** The stored order names itself; any other answer has changed nothing. */
export const isStored = (answer: OrderAnswer | string | undefined): answer is OrderAnswer & { id: string } =>
  isAccepted(answer, 'id') && Boolean((answer as OrderAnswer).id);

const SAVED = 'Inspection successfully updated';
const ONLY_SAVED_HERE = 'Saved on this device, but it can’t be sent to the office.';
const NEEDS_CLIENT = 'The client of an order can only be replaced, not removed. Please choose a client.';

const saveAtOffice =
  (request: EditOrderRequestType): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    const { orderUUID } = request;
    const sent = await sendChange('edit', 'orders', orderUUID, () => processEditOrder(request)).catch(
      () => undefined,
    );
    if (sent?.is === 'refused') {
      logError(`saveOrderEdit: the office refuses order ${orderUUID}`);
      return notDone(NOT_UPDATED + refusalOf(sent.answer));
    }
    if (sent?.is === 'gone') return notDone(`${NOT_UPDATED}This order no longer exists.`);
    const isSaved = sent?.is === 'stored';
    // also without an answer of the office's own: the order may be stored all the same
    await dispatch(refreshOrder(orderUUID, isSaved ? request : undefined));
    return isSaved ? done(SAVED) : noAnswer();
  };

/** The phone does not keep every order that can be edited online. */
async function whyNotSaved(orderUUID: string): Promise<string> {
  const [kept] = await fetchOrderById(orderUUID).catch(() => []);
  if (kept) return NOT_STORED;
  return isOnline() ? TRY_AGAIN : NO_CONNECTION;
}

const saveOnPhone =
  (request: EditOrderRequestType, begun?: BegunEdit): AppThunk<Promise<Outcome>> =>
  async (dispatch, getState) => {
    let isSaved = false;
    const save = async () => {
      isSaved = Boolean(await editOrderOffline(request, begun));
    };
    await dispatch(showChangedOrder(request.orderUUID, save));
    if (!isSaved) return noAnswer(await whyNotSaved(request.orderUUID));
    const waiting = (await readHeldChanges(request.orderUUID))?.waiting;
    if (waiting) return done(`${ONLY_SAVED_HERE}\n${reasonOf(waiting)}`);
    if (isOnline()) void syncDatabase.sync(dispatch, getState().loggedInUser);
    return done(SAVED);
  };

/** Lets the sheet close before its steps become empty. */
const SHEET_CLOSES_MS = 500;

const save =
  (orderUUID: string, given?: OrderFilledData): AppThunk<Promise<Outcome>> =>
  async (dispatch, getState) => {
    const draft = given ?? getState().editOrder.filledData;
    if (draft.EDIT_SETTINGS?.orderUUID !== orderUUID || !draft.FEES.orderFees) {
      logError(`saveOrderEdit: the draft is not that of order ${orderUUID}`);
      return notDone(TRY_AGAIN);
    }
    const { loaded } = draft.EDIT_SETTINGS;
    if (loaded?.unread?.includes('services')) return notDone(ONLY_AT_OFFICE);
    const edit = await orderEditRequest(orderUUID, draft);
    // The office keeps the client of an order when the request names none.
    if (loaded?.request?.client && !edit.client) return notDone(NEEDS_CLIENT);
    const changed = loaded?.request ? fieldsChangedBy(edit, loaded.request) : [];
    const areFeesLost = loaded?.unread?.includes('fees') && changed.includes('fees');
    if (areFeesLost && changed.length === 1) return notDone(FEES_ONLY_AT_OFFICE);

    const chosen = await withChosenPeople(edit, getState(), loaded?.request);
    const named = loaded?.request ? withSameAgent(chosen, loaded.request) : chosen;
    const request = withoutUnread(named, loaded);
    // The phone does not know all of an order: people whom it lacks, the date of the closing. An edit that began
    // there is saved there, which leaves them alone. Only the office tells how an order is paid.
    const isFromOffice = Boolean(draft.PAC_ORDER);
    const begun = loaded?.request && {
      loaded: withoutUnread(loaded.request, loaded),
      isFromOffice,
      tries: loaded.tries,
    };
    const holder = isFromOffice ? await holderOfEdit(orderUUID) : 'phone';
    const outcome = await dispatch(holder === 'office' ? saveAtOffice(request) : saveOnPhone(request, begun));
    if (outcome.unanswered && holder === 'office' && getState().editOrder.filledData === draft) {
      const tries = [...(loaded?.tries ?? []), fieldsOf(request)];
      const data = { ...draft.EDIT_SETTINGS, loaded: loaded && { ...loaded, tries } };
      dispatch(editOrder({ orderStep: 'EDIT_SETTINGS', data }));
    }
    if (!outcome.success) return outcome;
    void appFeedbackOrderEdited();
    setTimeout(() => {
      if (getState().editOrder.filledData === draft) dispatch(editOrderClear());
    }, SHEET_CLOSES_MS);
    return areFeesLost ? done(`${outcome.message}, but not its fees.\n${FEES_ONLY_AT_OFFICE}`) : outcome;
  };

/** Whether the steps of an edit hold something that would be lost with the draft. */
export const isEditUnsaved = (): AppThunk<Promise<boolean>> => async (_, getState) => {
  const draft = getState().editOrder.filledData;
  const { orderUUID, loaded } = draft.EDIT_SETTINGS ?? {};
  if (!orderUUID || !loaded?.request) return false;
  return fieldsChangedBy(await orderEditRequest(orderUUID, draft), loaded.request).length > 0;
};

/**
 * Saves what the steps of an edit have gathered, at the office or, while that can't be, on the phone. When it
 * ends, the order is shown as saved and the loader is gone. After a failure the input is kept for another try.
 * `draft` takes the place of the edit's draft in the store.
 */
export const saveOrderEdit = (orderUUID: string, draft?: OrderFilledData): AppThunk<Promise<Outcome>> =>
  onceUnderLoader(`saveOrderEdit ${orderUUID}`, async (dispatch) => {
    try {
      return await dispatch(save(orderUUID, draft));
    } catch (error) {
      logError(`error occurred in saveOrderEdit: ${error}`);
      return noAnswer();
    }
  });
