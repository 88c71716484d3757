import { fetchUserByIntId, fetchUserViewAllInspections } from '@/database/tables/userTable';
import { logError } from '@/foundation/logger';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import { notices } from '@/platform/notices';
import { hasPrivilege, opensCompanyPages, type Privilege } from '@/session/privileges';
import type { AppThunk } from '@/store/thunks';

/** Whether the user holds the privilege. Shows an alert if not. */
const may = (privilege: Privilege, what: string) => (): AppThunk<boolean> => (_, getState) => {
  const isAllowed = hasPrivilege(getState().userPrivileges.data, privilege);
  if (!isAllowed) notices.alert('Not allowed', `You do not have permission to ${what}.`, [{ text: 'Okay' }]);
  return isAllowed;
};

export const mayCreateInspections = may('CREATE_INSPECTIONS', 'create inspections');
export const mayEditInspections = may('EDIT_INSPECTIONS', 'edit inspections');

/** Whether the signed-in user may see everybody's calendar, as the phone's copy knows it. */
export async function canViewCompanyCalendar(): Promise<boolean> {
  try {
    return opensCompanyPages(await fetchUserViewAllInspections('VIEW_ALL_INSPECTIONS'));
  } catch (error) {
    logError(`canViewCompanyCalendar: ${error}`);
    return false;
  }
}

const tell = (what: string, ...values: unknown[]) =>
  console.info(`Real Estate Dashboard - ${what}`, ...values);

/** Whether the signed-in user may see the company's agents and clients, as the phone's copy knows it. */
export async function canUserAccessContacts(): Promise<boolean> {
  try {
    const id = await getUserIntId();
    tell('User Int ID:', id);
    if (!id) {
      tell('No user Int ID found');
      return false;
    }
    const users = await fetchUserByIntId(id);
    tell('Users from DB:', users);
    const [user] = users;
    if (!user) {
      tell('No users found in DB');
      return false;
    }
    tell('User privileges:', user.privileges);
    const hasAccess = hasPrivilege(user.privileges, 'CLIENT_AGENT_LIST_ACCESS');
    tell('Has access:', hasAccess);
    return hasAccess;
  } catch (error) {
    console.error('Real Estate Dashboard - Error checking user privileges from DB:', error);
    return false;
  }
}
