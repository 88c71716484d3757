import { use } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import type { ChosenUser } from '@/orders/drafts/drafts';
import { sortUsers } from '@/people/filterByName';
import { notices } from '@/platform/notices';
import { fetchUsersFromLocal } from '@/session/optionLists';
import type { OfficeUser } from '@/session/records';
import { useLoggedInUser, useUsersList } from '@/store/selectors';
import { usePhoneList } from '../usePhoneList';

const isInspecting = ({ isInspector }: OfficeUser) => Boolean(isInspector);

/** Offline, or before the office's list is loaded, the company's users come from the phone's database. */
function useCompanyUsers(): OfficeUser[] {
  const loaded = useUsersList();
  const onPhone = usePhoneList<OfficeUser>(
    fetchUsersFromLocal,
    !use(GlobalContext).isOnline || loaded.length === 0,
  );
  return onPhone ?? loaded;
}

/** By first name. */
export const useInspectors = (): OfficeUser[] => sortUsers(useCompanyUsers().filter(isInspecting));

/**
 * Tells whether a booking may go on with the chosen inspector, and says so when it may not. The office books what has
 * none for the signed-in user, so one who does not inspect must name one, unless the company has none to name.
 */
export function useInspectorCheck(): (chosen: ChosenUser | undefined) => boolean {
  const user = useLoggedInUser();
  const users = useCompanyUsers();
  return (chosen) => {
    // a list that has been read names at least the signed-in user
    const isMissing = !chosen?.id && !user.isInspector && (users.length === 0 || users.some(isInspecting));
    if (isMissing) notices.alert('Please choose an inspector');
    return !isMissing;
  };
}
