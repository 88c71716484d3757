import type { UnknownAction } from 'redux';
import { fetchAgentNames, fetchClientNames } from '@/database/queries/peopleLists';
import * as types from '@/foundation/constants/actionTypes';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { findUserId } from '@/foundation/storage/sessionGetters';
import type { TitleCompany } from '@/orders/details/pacDetail';
import { sortUsers } from '@/people/filterByName';
import { fetchOptionLists, fetchOptionListsFromLocal } from '@/session/optionLists';
import { loadCompanySettings, loadOfficeSettings, loadUsers } from '@/session/referenceLoading';
import { fetchRadonUsers, fetchUserPrivileges, getTitleCompany } from '@/session/referenceRequests';
import { heldOffline } from '@/store/offlineQueue';
import type { RootState } from '@/store/rootReducer';
import * as slices from '@/store/slices';
import type { AppThunk } from '@/store/thunks';

/** Fills a slice. A failure is logged and leaves what the slice holds. */
const load =
  <Loaded>(
    name: string,
    read: () => Promise<Loaded>,
    onLoaded: (loaded: Loaded) => UnknownAction,
  ): AppThunk<Promise<void>> =>
  async (dispatch) => {
    try {
      dispatch(onLoaded(await read()));
    } catch (error) {
      logError(`in ${name}: ${error}`);
    }
  };

// These know a copy on the phone and read it while there is no connection.
export const fetchSettings = (online = isOnline()) =>
  load('fetchSettings', () => loadCompanySettings(online), slices.onCompanySettings);

export const fetchOfficeSettings = (online = isOnline()) =>
  load('fetchOfficeSettings', () => loadOfficeSettings(online), slices.onOfficeSettings);

/** Without types of inspection no order can be booked. */
export const hasOptionLists = ({ listValues }: RootState): boolean =>
  listValues.listValues.INSPECTION_TYPE_LIST.length > 0;

/** When the office fails, lists that were loaded before stay; else the phone's are taken. */
export const fetchOptionListValues =
  (online = isOnline()): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      const lists = await (online ? fetchOptionLists() : fetchOptionListsFromLocal());
      for (const [option, data] of Object.entries(lists))
        dispatch(slices.fetchListValues({ option, data } as Parameters<typeof slices.fetchListValues>[0]));
    } catch (error) {
      logError(`Error in fetchOptionListValues: ${error}`);
      if (online && !hasOptionLists(getState())) await dispatch(fetchOptionListValues(false));
    }
  };

export const getUserPrivileges = (): AppThunk<Promise<void>> => async (dispatch) => {
  const userId = await findUserId();
  if (userId)
    await dispatch(load('getUserPrivileges', () => fetchUserPrivileges(userId), slices.onUserPrivileges));
};

// The lists to choose people from come from the phone alone. They are sorted here, once.
export const fetchClientsList = () =>
  load('fetchClientsList', () => fetchClientNames().then(sortUsers), slices.onFetchClientsList);

export const fetchAgentsList = () =>
  load('fetchAgentsList', () => fetchAgentNames().then(sortUsers), slices.onFetchAgentsList);

// Only the office has these.
export const fetchTitleCompanyList = () =>
  heldOffline(
    types.FETCH_TITLE_COMPANY_LIST,
    load(
      'fetchTitleCompanyList',
      getTitleCompany as () => Promise<TitleCompany[]>,
      slices.onFetchTitleCompanyList,
    ),
  );

export const fetchUserList = () =>
  heldOffline(types.FETCH_USERS, load('fetchUserList', loadUsers, slices.onFetchUsers));

export const fetchRadonUserDetails = () =>
  heldOffline(types.FETCH_RADON_USER, load('fetchRadonUserDetails', fetchRadonUsers, slices.onRadonUsers));
