import { processEditRadonEvent, visitEditRequest } from '@/calendar/radon/radonRequests';
import { deleteRadonCache } from '@/store/calendar/cacheSlice';
import { editSingleEvent } from '@/store/calendar/events/saveEventEdit';
import { submission } from '@/store/calendar/submission';
import { changesOfFlow, saveOrderChanges } from './attachedOrder';

/** Saves the edit of a radon visit, which needs a connection, and its order when the fees were changed. */
export const saveRadonEdit = () =>
  submission('saveRadonEdit', async (dispatch, getState) => {
    const { editRadon, editOrder } = getState();
    const request = visitEditRequest(editRadon.filledData);
    // whatever the answer: the office may have stored it
    dispatch(deleteRadonCache(request.orderUUID ?? ''));
    const outcome = await dispatch(
      editSingleEvent(
        request.orderUUID ?? '',
        () => processEditRadonEvent(request),
        'Radon successfully updated',
      ),
    );
    const { FEES } = dispatch(changesOfFlow(editOrder.filledData));
    const orderUUID = editOrder.filledData.EDIT_SETTINGS?.orderUUID;
    if (!outcome.success || !FEES || !orderUUID) return outcome;
    const fees = await dispatch(saveOrderChanges(orderUUID, { FEES }));
    return fees.success ? outcome : fees;
  });
