import { clearTables } from '@/database/clearTables';
import { db } from '@/database/db';
import { TABLE_OWNER } from '@/database/schema';
import { fetchSyncs, type SyncRow } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import { companyOfLocalCopy, recordCompanyOfLocalCopy } from '@/foundation/storage/companyOfLocalCopy';
import { removeSetItem, setData } from '@/foundation/storage/keyValueStorage';
import { LOGIN_SYNC_COMPLETED, SYNC_DATE } from '@/foundation/storage/storageKeys';

export const fetchUnsentChanges = async (): Promise<SyncRow[]> =>
  (await fetchSyncs()).filter((row) => !row.synced);

/**
 * The company whose data this device holds, also the report writer's. The database's own note comes first: it can't be
 * lost apart from the data, and goes only when that is deleted. Undefined when no note tells. Rejects when the only note
 * may be one that can't be read; a damaged database alone locks nobody out.
 */
export async function ownerOfLocalCopy(): Promise<string | undefined> {
  const noted = await companyOfLocalCopy();
  try {
    const { rows } = await db.run(`SELECT companyKey FROM ${TABLE_OWNER}`);
    return rows[0] ? String(rows[0].companyKey) : noted;
  } catch (error) {
    if (!noted) throw error;
    logError(`in ownerOfLocalCopy: ${error}`);
    return noted;
  }
}

/**
 * Notes the company in the key-value store and, if it has no note yet, in the database. On a full device that may fail;
 * the next start tries again.
 */
export async function noteOwnerOfLocalCopy(companyKey: string): Promise<void> {
  recordCompanyOfLocalCopy(companyKey);
  await db
    .run(`INSERT INTO ${TABLE_OWNER} (companyKey) SELECT ? WHERE NOT EXISTS (SELECT 1 FROM ${TABLE_OWNER})`, [
      companyKey,
    ])
    .catch((error) => logError(`in noteOwnerOfLocalCopy: ${error}`));
}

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
