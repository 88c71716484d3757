import { useEffect, useState } from 'react';
import { canUserAccessContacts } from '@/store/contactsAccess';
import { useParams } from '@/store/selectors';
import { getParamValue } from '@/store/slices';

/** False until it is known. A sync may bring the user's first row, or other privileges. */
export function useCanUserAccessContactsFromDB(): boolean {
  const isSyncing = getParamValue(useParams(), 'isSyncing') === 'true';
  const [canAccess, setCanAccess] = useState(false);
  useEffect(() => {
    if (!isSyncing) void canUserAccessContacts().then(setCanAccess);
  }, [isSyncing]);
  return canAccess;
}
