import { clearTables } from '@/database/clearTables';
import { fetchSyncs, type SyncRow } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import { getData, removeSetItem, setData } from '@/foundation/storage/keyValueStorage';
import { LOGIN_SYNC_COMPLETED, PREVIOUS_SYNC_COMPANY_KEY, SYNC_DATE } from '@/foundation/storage/storageKeys';

/** The company whose data the database holds. `COMPANY_KEY` can't tell: it changes as soon as a company is picked. */
const COMPANY_OF_LOCAL_COPY = 'companyOfLocalCopy';

/** Undefined before the first log-in. */
export async function companyOfLocalCopy(): Promise<string | undefined> {
  const recorded = await getData(COMPANY_OF_LOCAL_COPY);
  if (recorded) return recorded;
  const synced = await getData(PREVIOUS_SYNC_COMPANY_KEY);
  // The key's own name is a placeholder, which `isFirstSyncPending` replaces.
  return synced && synced !== PREVIOUS_SYNC_COMPANY_KEY ? synced : undefined;
}

export const recordCompanyOfLocalCopy = (companyKey: string): void =>
  setData(COMPANY_OF_LOCAL_COPY, companyKey);

export const fetchUnsentChanges = async (): Promise<SyncRow[]> =>
  (await fetchSyncs()).filter((row) => !row.synced);

/**
 * Empties the database for a change of company and logs the unsent changes that are lost. The next log-in runs a
 * first sync, even for the old company.
 */
export async function emptyLocalCopy(oldCompanyKey: string): Promise<void> {
  const unsent = await fetchUnsentChanges();
  setData(LOGIN_SYNC_COMPLETED, 'start');
  await removeSetItem(SYNC_DATE);
  await clearTables();
  for (const { process, tableName, id, intId } of unsent)
    logError(`${process} ${tableName} ${id} ${intId}`, 'Discarded before it was sent', oldCompanyKey);
}
