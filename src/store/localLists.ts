import { fetchAgentNames, fetchClientNames } from '@/database/peopleLists';
import { logError } from '@/foundation/logger';
import type { Person } from './records';
import { onFetchAgentsList, onFetchClientsList } from './slices';
import type { AppThunk } from './thunks';

/** The lists to choose people from come from the phone alone, so they load without a connection too. */
const loader =
  (name: string, read: () => Promise<Person[]>, onFetched: typeof onFetchAgentsList) =>
  (): AppThunk<Promise<void>> =>
  async (dispatch) => {
    try {
      dispatch(onFetched(await read()));
    } catch (error) {
      logError(` in ${name}: ${error}`);
    }
  };

export const fetchClientsList = loader('fetchClientsList', fetchClientNames, onFetchClientsList);
export const fetchAgentsList = loader('fetchAgentsList', fetchAgentNames, onFetchAgentsList);
