import { type AgentRow, fetchAgentsFromLocal } from '@/database/agentTable';
import { fetchClientsFromLocal } from '@/database/clientTable';
import { logError } from '@/foundation/logger';
import type { Person } from './records';
import { onFetchAgentsList, onFetchClientsList } from './slices';
import type { AppThunk } from './thunks';

const toPerson = ({ id, first, last, email, mobilePhone, sendSMS }: AgentRow): Person => ({
  id,
  first,
  last,
  email,
  mobilePhone,
  sendSMS,
});

/** The lists to choose people from come from the phone alone, so they load without a connection too. */
const loader =
  (name: string, read: () => Promise<AgentRow[]>, onFetched: typeof onFetchAgentsList) =>
  (): AppThunk<Promise<void>> =>
  async (dispatch) => {
    try {
      dispatch(onFetched((await read()).map(toPerson)));
    } catch (error) {
      logError(` in ${name}: ${error}`);
    }
  };

export const fetchClientsList = loader('fetchClientsList', fetchClientsFromLocal, onFetchClientsList);
export const fetchAgentsList = loader('fetchAgentsList', fetchAgentsFromLocal, onFetchAgentsList);
