import { useEffect, useState } from 'react';
import { canUserAccessContacts } from '@/store/rights';
import { useSyncState } from '@/store/selectors';

/** False until it is known. A sync may bring the user's first row, or other privileges. */
export function useCanUserAccessContactsFromDB(): boolean {
  const isSyncing = useSyncState() === 'true';
  const [canAccess, setCanAccess] = useState(false);
  useEffect(() => {
    if (!isSyncing) void canUserAccessContacts().then(setCanAccess);
  }, [isSyncing]);
  return canAccess;
}
