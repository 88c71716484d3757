import { readData, setData } from './keyValueStorage';
import { PREVIOUS_SYNC_COMPANY_KEY } from './storageKeys';

/** The company whose data this device holds. `COMPANY_KEY` can't tell: it changes as soon as a company is picked. */
const COMPANY_OF_LOCAL_COPY = 'companyOfLocalCopy';

/**
 * Undefined before the first log-in, and when the note was lost: `ownerOfLocalCopy` finds it in the database, too. Rejects
 * when the store can't be read: two companies' data must not be mixed.
 */
export async function companyOfLocalCopy(): Promise<string | undefined> {
  const recorded = await readData(COMPANY_OF_LOCAL_COPY);
  if (recorded) return recorded;
  const synced = await readData(PREVIOUS_SYNC_COMPANY_KEY);
  // The key's own name is a placeholder, which `isFirstSyncPending` replaces.
  return synced && synced !== PREVIOUS_SYNC_COMPANY_KEY ? synced : undefined;
}

export const recordCompanyOfLocalCopy = (companyKey: string): void =>
  setData(COMPANY_OF_LOCAL_COPY, companyKey);
