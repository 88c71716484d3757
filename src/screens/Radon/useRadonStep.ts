import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { CALENDAR, EDIT_RADON_DROP_OFF } from '@/foundation/constants/routeNames';
import { dayjs } from '@/foundation/format/dates';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { moveTo, type Navigation } from '@/navigation/moves';
import { returnToRadon } from '@/navigation/navigationHelpers';
import type { RadonFilledData } from '@/orders/drafts/drafts';
import { saveRadonEdit } from '@/store/calendar/services/saveRadonEdit';
import { createRadon, editRadon } from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import * as selectors from '@/store/selectors';
import { setMessage } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';

/** The drafts that the radon steps and their summary work on: those of an edit, or of new visits. */
export function useRadonStep() {
  const dispatch = selectors.useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const created = { order: selectors.useCreateOrder(), radon: selectors.useCreateRadon() };
  const edited = { order: selectors.useEditOrder(), radon: selectors.useEditRadon() };
  const { isEdit = false, isRadon = false } = edited.radon.EDIT_SETTINGS ?? {};
  const write = isEdit ? editRadon : createRadon;
  return {
    isEdit,
    isRadon,
    ...(isEdit ? edited : created),
    /** Replaces these entries of the radon draft. */
    save: (entries: Partial<RadonFilledData>) => dispatch(fillDraft(write, entries)),
    goTo: (route: string | undefined) => route && moveTo(navigation, route),
  };
}

/** Closes the stack of a saved edit, then shows the visit's details with the message. */
const endEdit =
  (outer: Navigation, message: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const {
      RADON_REDIRECT_DETAIL: visit,
      EDIT_SETTINGS,
      RADON_DROP_OFF,
      RADON_PICK_UP,
    } = getState().editRadon.filledData;
    const start = (EDIT_SETTINGS?.isPickup ? RADON_PICK_UP : RADON_DROP_OFF).timeSlot?.startTime;
    const isFuture = visit?.isFuture || dayjs().isBefore(start);
    outer.goBack();
    dispatch(discardDrafts(EDIT_RADON_DROP_OFF));
    await dispatch(returnToRadon(outer, { ...visit, isFuture }, CALENDAR));
    dispatch(setMessage({ reference: 'editRadon', success: true, message }));
  };

/** Saves the edit of a visit, from the summary or at once from the time step, and tells why that failed. */
export function useRadonSave() {
  const dispatch = selectors.useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const [error, setError] = useState('');
  const submitEditHandler = async () => {
    setError('');
    const { success, message } = await dispatch(saveRadonEdit());
    if (success) await dispatch(endEdit(navigation.getParent<Navigation>(), message));
    else setError(message);
  };
  return { error, setError, submitEditHandler };
}
