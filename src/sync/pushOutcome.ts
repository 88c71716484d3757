import { type SyncRow, updateSync } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import { sendChange } from '@/orders/requests/sendChange';

/**
 * The result of pushing a queue row.
 * `settled`: accepted, or nothing left to send.
 * `lost`: its record was deleted at the office; the row is given up and the cycle fails.
 * `again`: edited during the request; the row is pushed again.
 * `waits`: it stays queued, and so do later rows of the same record. The cycle fails.
 * `held`: it stays queued until the user decides or the office takes it (see `heldChanges.ts`). The cycle does not
 * fail for that.
 */
export type PushOutcome = 'settled' | 'lost' | 'again' | 'waits' | 'held';

const statusOf = (error: unknown) => (error instanceof OfficeRequestError ? error.status : undefined);

/** A 403 concerns this row only; the push continues with the others. */
export const isForbidden = (error: unknown): boolean => statusOf(error) === 403;

/** No response or a 401: further requests would fail too. */
export const endsPush = (error: unknown): boolean =>
  error === 'Offline' || (error instanceof OfficeRequestError && [undefined, 401].includes(error.status));

/** Pushes the delete of an order or event. It is done once the office no longer lists the record. */
export async function pushDelete(
  row: SyncRow,
  list: 'orders' | 'event',
  send: () => Promise<unknown>,
  refusal: string,
): Promise<PushOutcome> {
  const isDeleted = (await sendChange('delete', list, String(row.id), send)).is === 'gone';
  if (isDeleted) await updateSync({ ...row, synced: true });
  else logError(JSON.stringify(row), refusal);
  return isDeleted ? 'settled' : 'waits';
}
