import { type SyncRow, updateSync } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import { officeGet, reject } from '@/foundation/office/officeRequest';
import { isAccepted } from '@/orders/requests/acceptedAnswer';

/**
 * The result of pushing a queue row.
 * `settled`: accepted, or nothing left to send.
 * `lost`: its record was deleted at the office; the row is given up and the cycle fails.
 * `again`: edited during the request; the row is pushed again.
 * `waits`: it stays queued, and so do later rows of the same record.
 */
export type PushOutcome = 'settled' | 'lost' | 'again' | 'waits';

const statusOf = (error: unknown) => (error instanceof OfficeRequestError ? error.status : undefined);

/** A 404 of the office itself. */
export const isUnknown = (error: unknown): boolean => statusOf(error) === 404;

/** A 403 concerns this row only; the push continues with the others. */
export const isForbidden = (error: unknown): boolean => statusOf(error) === 403;

/** No response or a 401: further requests would fail too. */
export const endsPush = (error: unknown): boolean =>
  error === 'Offline' || (error instanceof OfficeRequestError && [undefined, 401].includes(error.status));

/** Whether the record at this URL exists at the office. */
export const isAtOffice = (buildUrl: (companyKey: string) => string): Promise<boolean> =>
  officeGet('syncLocalToLive', (key) => `${buildUrl(key)}?$select=id,intId,orderId`, {
    onFailure: (error) => (isUnknown(error) ? false : reject(error)),
    // an unknown order is answered with an empty list
    read: (answer) => Boolean(answer?.id),
  });

/** Pushes the delete of an order or event. A 404 counts as success. */
export async function settleDelete(
  row: SyncRow,
  send: () => Promise<unknown>,
  refusal: string,
): Promise<PushOutcome> {
  const isDeleted = await send().then(
    (answer) => isAccepted(answer, 'delete'),
    (error) => isUnknown(error) || reject(error),
  );
  if (isDeleted) await updateSync({ ...row, synced: true });
  else logError(JSON.stringify(row), refusal);
  return isDeleted ? 'settled' : 'waits';
}
