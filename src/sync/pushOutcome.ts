import { type SyncRow, updateSync } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import { officeGet, reject } from '@/foundation/office/officeRequest';
import { isAccepted } from '@/orders/requests/acceptedAnswer';

/**
 * What became of a change that was offered to the office:
 * `settled`, it is there, or there is nothing left to do;
 * `lost`, what it changes has vanished at the office, and the user must learn of it;
 * `again`, the user has changed it further while it was on its way;
 * `waits`, it stays in the queue, and so does what depends on it.
 */
export type PushOutcome = 'settled' | 'lost' | 'again' | 'waits';

const statusOf = (error: unknown) => (error instanceof OfficeRequestError ? error.status : undefined);

/** The office does not know the record. */
export const isUnknown = (error: unknown): boolean => statusOf(error) === 404;

/** The user may not make this change. It says nothing about his other changes. */
export const isForbidden = (error: unknown): boolean => statusOf(error) === 403;

/** No further request would get through: there is no connection, or the session has ended. */
export const endsPush = (error: unknown): boolean =>
  error === 'Offline' || (error instanceof OfficeRequestError && [undefined, 401].includes(error.status));

/** Whether the office knows the record of this address. */
export const isAtOffice = (buildUrl: (companyKey: string) => string): Promise<boolean> =>
  officeGet('syncLocalToLive', (key) => `${buildUrl(key)}?$select=id,intId,orderId`, {
    onFailure: (error) => (isUnknown(error) ? false : reject(error)),
    // an unknown order is answered with an empty list
    read: (answer) => Boolean(answer?.id),
  });

/** Of an order or an event. What the office does not know any more is deleted. */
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
