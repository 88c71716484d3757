import type { OfficeRecord } from '@/database/columns';
import { asList } from '@/foundation/lists';
import { getApiBaseUrl, type RequestOptions } from '@/foundation/office/apiClient';
import { officeGet } from '@/foundation/office/officeRequest';

/** What the office's list says of one record. `unknown`: anything but a readable list came back. */
export type Look =
  { is: 'there'; record: OfficeRecord & { id: string } } | { is: 'gone' } | { is: 'unknown' };

/**
 * Decides what became of a change after an answer that does not say so: a missing `id`, a 404, the answer to a
 * deletion. Only an empty list with status 200 means that the record is gone. `/event/<uuid>` itself answers 404,
 * which a gateway's own 404 can't be told from, so the lists are asked.
 */
export const lookAtOffice = (
  list: 'orders' | 'event',
  uuid: string,
  options?: RequestOptions,
): Promise<Look> =>
  officeGet('lookAtOffice', (key) => `${getApiBaseUrl(key)}/${list}?$filter=id eq {${uuid}}`, {
    ...options,
    onFailure: (): Look => ({ is: 'unknown' }),
    read: (answer): Look => {
      const records = asList<OfficeRecord & { id: string }>(answer);
      if (records.length === 0) return { is: 'gone' };
      const record = records.find((each) => each?.id === uuid);
      return record ? { is: 'there', record } : { is: 'unknown' };
    },
  });
