import { fetchSyncById } from '@/database/tables/syncTable';
import { displayLoader } from '@/foundation/actions';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { readOrderDraft } from '@/orders/drafts/readOrderDraft';
import { ONLY_AT_OFFICE, TRY_AGAIN } from '@/orders/outcome';
import { notices } from '@/platform/notices';
import { newestLoad } from '@/store/newestLoad';
import { settleHeldChanges } from '@/store/orders/heldChanges';
import type { AppThunk } from '@/store/thunks';
import { editOrder, editOrderClear, editRadonClear } from './draftSlices';
import { fillDraft } from './fillDraft';

/**
 * Where an edit of the order starts from and is saved: on the phone as long as the office can't be asked or
 * has not got what was changed there before.
 */
export async function holderOfEdit(orderUUID: string): Promise<'office' | 'phone'> {
  if (!isOnline()) return 'phone';
  return (await fetchSyncById(orderUUID)).some(({ synced }) => !synced) ? 'phone' : 'office';
}

const begin = newestLoad();

/**
 * Fills the draft of an edit with this order alone. True only when all of it is there; otherwise the draft is
 * empty, or belongs to a newer load, and nothing may be edited. Hides the loader when it ends.
 */
export const storeEditOrderValueInStore =
  (orderUUID: string): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const isNewest = begin(getState);
    dispatch(editOrderClear());
    // A radon edit that was left by Back would lead the fee step to its summary.
    dispatch(editRadonClear());
    try {
      if (!(await dispatch(settleHeldChanges(orderUUID, { isEdit: true })))) return false;
      const draft = await readOrderDraft(orderUUID, await holderOfEdit(orderUUID));
      if (!isNewest()) return false;
      if (draft.EDIT_SETTINGS?.loaded?.unread?.includes('services')) {
        notices.alert('Edit Inspection', ONLY_AT_OFFICE, [{ text: 'Okay' }]);
        return false;
      }
      dispatch(fillDraft(editOrder, draft));
      return true;
    } catch (error) {
      logError(`error occurred in storeEditOrderValueInStore: ${error}`);
      if (!isNewest()) return false;
      dispatch(editOrderClear());
      notices.alert('Error', TRY_AGAIN, [{ text: 'Okay' }]);
      return false;
    } finally {
      if (isNewest()) dispatch(displayLoader(false));
    }
  };
