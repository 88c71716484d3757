import { use } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { sortUsers } from '@/people/filterByName';
import { fetchUsersFromLocal } from '@/session/optionLists';
import type { OfficeUser } from '@/session/records';
import { useUsersList } from '@/store/selectors';
import { usePhoneList } from '../usePhoneList';

/**
 * The inspectors by first name. Offline, or before the office's list is loaded, they come from the phone's database.
 */
export function useInspectors(): OfficeUser[] {
  const loaded = useUsersList();
  const onPhone = usePhoneList<OfficeUser>(
    fetchUsersFromLocal,
    !use(GlobalContext).isOnline || loaded.length === 0,
  );
  return sortUsers((onPhone ?? loaded).filter(({ isInspector }) => isInspector));
}
