import { displayLoader } from '@/foundation/actions';
import { removeSetItem } from '@/foundation/storage/keyValueStorage';
import { IS_PAC_SERVICE_ADDED } from '@/foundation/storage/storageKeys';
import {
  fetchAgentsList,
  fetchClientsList,
  fetchOptionListValues,
  fetchSettings,
  fetchTitleCompanyList,
  hasOptionLists,
} from '@/store/session/referenceData';
import { mayEditInspections } from '@/store/session/rights';
import type { AppThunk } from '@/store/thunks';
import { storeEditOrderValueInStore } from './loadOrderDraft';

/**
 * To be awaited before a sheet or a form opens that edits the order. When it gives false, nothing may open: the
 * user has been told why.
 */
export const beginOrderEdit =
  (orderUUID: string): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    if (!dispatch(mayEditInspections())) return false;
    dispatch(displayLoader(true));
    // or the reminder to send the agreement again would show for this order
    await removeSetItem(IS_PAC_SERVICE_ADDED);
    // A start without a connection has loaded neither.
    if (getState().titleCompanyList.data.length === 0) void dispatch(fetchTitleCompanyList());
    if (!hasOptionLists(getState())) await dispatch(fetchOptionListValues());
    return dispatch(storeEditOrderValueInStore(orderUUID));
  };

/** Everything that the form of an order lets the user choose from. */
const fetchFormLists = (): AppThunk<Promise<void>> => async (dispatch) => {
  await Promise.all([
    dispatch(fetchOptionListValues()),
    dispatch(fetchTitleCompanyList()),
    // what a sync has brought is enough
    dispatch(fetchSettings(false)),
    dispatch(fetchAgentsList()),
    dispatch(fetchClientsList()),
  ]);
};

/** As `beginOrderEdit`, for the form that shows all of an order. */
export const beginFormEdit =
  (orderUUID: string): AppThunk<Promise<boolean>> =>
  async (dispatch) => {
    dispatch(displayLoader(true));
    await dispatch(fetchFormLists());
    return dispatch(beginOrderEdit(orderUUID));
  };
