import { isRadonService } from '@/calendar/ancillary/ancillaryRequests';
import { logError } from '@/foundation/logger';
import { removeSetItem } from '@/foundation/storage/keyValueStorage';
import { IS_PAC_SERVICE_ADDED } from '@/foundation/storage/storageKeys';
import { changedSteps } from '@/orders/drafts/changedSteps';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { readOrderDraft } from '@/orders/drafts/readOrderDraft';
import { done, MUST_SYNC_FIRST, NOT_UPDATED, notDone, type Outcome } from '@/orders/outcome';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import { submission, unreached } from '@/store/calendar/submission';
import * as drafts from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { holderOfEdit } from '@/store/orders/drafts/loadOrderDraft';
import { saveOrderEdit } from '@/store/orders/drafts/saveOrderEdit';
import * as lists from '@/store/session/referenceData';
import type { AppThunk } from '@/store/thunks';

const readOrder = async (orderUUID: string): Promise<OrderFilledData> => ({
  ...drafts.defaultCreateOrderState,
  ...(await readOrderDraft(orderUUID, await holderOfEdit(orderUUID))),
});

/** What the steps of radon visits let the user choose from. Without radon types no visit could be booked. */
export const loadRadonLists = (): AppThunk<Promise<Outcome>> => async (dispatch, getState) => {
  const options = () => getState().listValues.listValues;
  const hasTypes = () => Boolean(options().RADON_APPOINTMENT_TYPE_LIST?.length);
  await Promise.all([
    dispatch(lists.fetchRadonUserDetails()),
    hasTypes() || dispatch(lists.fetchOptionListValues()),
  ]);
  // Without equipment the flow leads through the client and the agents.
  if (!options().EQUIPMENT_FOR_DROP?.length) {
    void dispatch(lists.fetchClientsList());
    void dispatch(lists.fetchAgentsList());
  }
  return hasTypes() ? done() : unreached();
};

/** Copies the order into the drafts of the ancillary flow. After a failure no order is attached. */
export const attachOrder = ({ id, orderId }: ShownOrder) =>
  submission('attachOrder', async (dispatch, getState) => {
    const isRadon = isRadonService(getState().createAncillary.filledData.ANCILLARY_SERVICE);
    dispatch(drafts.createOrderClear());
    dispatch(drafts.createAncillary({ ancillaryStep: 'ANCILLARY_ORDER', data: {} }));
    void removeSetItem(IS_PAC_SERVICE_ADDED);
    const [order, orderIntId, loaded] = await Promise.all([
      readOrder(id),
      officeOrderId(id, orderId),
      isRadon ? dispatch(loadRadonLists()) : done(),
    ]);
    if (!orderIntId) return notDone(MUST_SYNC_FIRST);
    if (!loaded.success) return loaded;

    if (getState().editOrder.filledData.EDIT_SETTINGS?.orderUUID !== id) dispatch(drafts.createRadonClear());
    // In both order drafts: the fee step and the save know a stored order by it.
    const EDIT_SETTINGS = { ...order.EDIT_SETTINGS, isEdit: false, isRadon, orderIntId };
    dispatch(fillDraft(drafts.createOrder, { ...order, EDIT_SETTINGS }));
    dispatch(drafts.editOrder({ orderStep: 'EDIT_SETTINGS', data: EDIT_SETTINGS }));
    dispatch(drafts.editRadon({ orderStep: 'EDIT_SETTINGS', data: { isRadon } }));
    dispatch(drafts.createAncillary({ ancillaryStep: 'LOADED_ORDER', data: order }));
    dispatch(drafts.createAncillary({ ancillaryStep: 'ANCILLARY_ORDER', data: orderIntId }));
    return done();
  });

/** The steps of the order that the user has changed in this flow. */
export const changesOfFlow =
  (draft: OrderFilledData): AppThunk<Partial<OrderFilledData>> =>
  (_, getState) =>
    changedSteps(getState().createAncillary.filledData.LOADED_ORDER ?? draft, draft);

/**
 * Lays these changes over the order as it stands now, so that nothing is undone that the office or a sync has
 * changed since the flow began. To be called once the visits are saved.
 */
export const saveOrderChanges =
  (orderUUID: string, changes: Partial<OrderFilledData>): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    const saved = await readOrder(orderUUID).then(
      (order) => dispatch(saveOrderEdit(orderUUID, { ...order, ...changes })),
      (error) => {
        logError(`error occurred in saveOrderChanges: ${error}`);
        return unreached();
      },
    );
    if (saved.success) return saved;
    const reason = saved.message.replace(NOT_UPDATED, '');
    return notDone(`Failed to update radon fees:\n${reason}\nThe radon appointments are saved.`);
  };
