import { useEffect, useState } from 'react';
import { useSyncState } from '@/store/selectors';
import { canUserAccessContacts } from '@/store/session/rights';

/** False until it is known. A sync may bring the user's first row, or other privileges. */
export function useCanUserAccessContactsFromDB(): boolean {
  const isSyncing = useSyncState() === 'true';
  const [canAccess, setCanAccess] = useState(false);
  useEffect(() => {
    if (!isSyncing) void canUserAccessContacts().then(setCanAccess);
  }, [isSyncing]);
  return canAccess;
}
