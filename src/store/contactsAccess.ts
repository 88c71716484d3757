import { fetchUserByIntId } from '@/database/userTable';
import { getUserIntId } from '@/foundation/sessionGetters';
import { hasPrivilege } from '@/session/privileges';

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
