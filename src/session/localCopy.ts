import { clearTables } from '@/database/clearTables';
import { fetchSyncs, type SyncRow } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import { getData, removeSetItem, setData } from '@/foundation/storage/keyValueStorage';
import { LOGIN_SYNC_COMPLETED, PREVIOUS_SYNC_COMPANY_KEY, SYNC_DATE } from '@/foundation/storage/storageKeys';

/** The company whose data the phone holds. The stored company key changes earlier, when one is picked. */
const COMPANY_OF_LOCAL_COPY = 'companyOfLocalCopy';

/** Nothing when nobody has ever signed in. */
export async function companyOfLocalCopy(): Promise<string | undefined> {
  const recorded = await getData(COMPANY_OF_LOCAL_COPY);
  if (recorded) return recorded;
  const synced = await getData(PREVIOUS_SYNC_COMPANY_KEY);
  // its own name stands there until the first screen knows better
  return synced && synced !== PREVIOUS_SYNC_COMPANY_KEY ? synced : undefined;
}

export const recordCompanyOfLocalCopy = (companyKey: string): void =>
  setData(COMPANY_OF_LOCAL_COPY, companyKey);

export const fetchUnsentChanges = async (): Promise<SyncRow[]> =>
  (await fetchSyncs()).filter((row) => !row.synced);

/**
 * For the data of another company. Changes that were never sent are lost; the log names them. Whoever signs in
 * next has everything to fetch, also when it is the first company again.
 */
export async function emptyLocalCopy(oldCompanyKey: string): Promise<void> {
  const unsent = await fetchUnsentChanges();
  setData(LOGIN_SYNC_COMPLETED, 'start');
  await removeSetItem(SYNC_DATE);
  await clearTables();
  for (const { process, tableName, id, intId } of unsent)
    logError(`${process} ${tableName} ${id} ${intId}`, 'Discarded before it was sent', oldCompanyKey);
}
