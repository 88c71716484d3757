import { clearTables } from '@/database/clearTables';
import { fetchSyncs, type SyncRow } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import { removeSetItem, setData } from '@/foundation/storage/keyValueStorage';
import { LOGIN_SYNC_COMPLETED, SYNC_DATE } from '@/foundation/storage/storageKeys';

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
