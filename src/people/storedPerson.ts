import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchLocalClientById } from '@/database/tables/clientTable';
import { isOnline } from '@/foundation/isOnline';
import type { RequestOptions } from '@/foundation/office/apiClient';
import { fetchClient, getAgent } from './personRequests';
import type { PersonData } from './personValues';

interface StoredPerson {
  record?: PersonData;
  /** The phone's row has no notes. */
  isFromOffice?: boolean;
}

const reader =
  (
    atOffice: (uuid: string, options?: RequestOptions) => Promise<PersonData | undefined>,
    onPhone: (uuid: string) => Promise<PersonData[]>,
  ) =>
  async (uuid: string, options?: RequestOptions): Promise<StoredPerson> => {
    if (!uuid) return {};
    const record = isOnline() ? await atOffice(uuid, options) : undefined;
    return record?.id ? { record, isFromOffice: true } : { record: (await onPhone(uuid))[0] };
  };

/** The office's record of a person, or else the phone's row. */
export const readStoredPerson = {
  agents: reader(getAgent, fetchAgentById),
  clients: reader(fetchClient, fetchLocalClientById),
};
