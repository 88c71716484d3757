import type { OfficeRecord } from '@/database/columns';
import { asList } from '@/foundation/lists';
import { getApiBaseUrl, type RequestOptions } from '@/foundation/office/apiClient';
import { officeGet } from '@/foundation/office/officeRequest';

/** Whether the office's list has a record. `unknown`: the answer was no readable list. */
export type Look =
  { is: 'there'; record: OfficeRecord & { id: string } } | { is: 'gone' } | { is: 'unknown' };

/** The office keeps a deleted agent, as one that is no longer active. */
const IN_USE: Record<string, string> = { agent: ' and isActive eq {true}' };

/**
 * Finds out whether a change was stored when its own answer does not tell: one without an `id`, a 404, the answer to a
 * deletion. Only an empty list with status 200 means that the record is gone. It asks the lists and not
 * `/event/<uuid>`, whose 404 for a deleted record looks like a gateway's own 404.
 */
export const lookAtOffice = (
  list: 'orders' | 'event' | 'agent' | 'client',
  uuid: string,
  options?: RequestOptions,
): Promise<Look> =>
  officeGet(
    'lookAtOffice',
    (key) => `${getApiBaseUrl(key)}/${list}?$filter=id eq {${uuid}}${IN_USE[list] ?? ''}`,
    {
      ...options,
      onFailure: (): Look => ({ is: 'unknown' }),
      read: (answer): Look => {
        const records = asList<OfficeRecord & { id: string }>(answer);
        if (records.length === 0) return { is: 'gone' };
        const record = records.find((each) => each?.id === uuid);
        return record ? { is: 'there', record } : { is: 'unknown' };
      },
    },
  );
