import { useStackParams } from '@/navigation/stackParams';
import { useOwnRecord } from '@/navigation/useOwnRecord';
import { useAgentDetails, useClientDetails } from '@/store/selectors';
import { onFetchAgentDetail, onFetchClientDetail } from '@/store/slices';

/** The agent with whom the screen's stack was opened, also while the slice holds another one. */
export const useOwnAgent = () =>
  useOwnRecord(useAgentDetails(), useStackParams<{ agentUUID: string }>().agentUUID, onFetchAgentDetail);

export const useOwnClient = () =>
  useOwnRecord(useClientDetails(), useStackParams<{ clientUUID: string }>().clientUUID, onFetchClientDetail);
