import { fetchAllUsersOffline, fetchUserById } from '@/database/tables/userTable';
import { logError } from '@/foundation/logger';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { hasPrivilege } from '@/session/privileges';

export interface Inspector {
  intId: number;
  name: string;
  /** "Anna K", for a chip. */
  shortName: string;
  /** Of the calendar, as six hexadecimal digits. */
  color: string;
}

/** False before the first sync has brought the signed-in user's row. */
export const isUserOnPhone = async (): Promise<boolean> =>
  (await fetchUserById(await getUserId())).length > 0;

/**
 * The users who may be put on a custom list: all of them, or without `VIEW_ALL_INSPECTIONS` only the signed-in user.
 */
export async function fetchInspectorList(userId: number): Promise<Inspector[]> {
  try {
    const users = await fetchAllUsersOffline();
    const own = users.filter(({ intId }) => intId === userId);
    return (hasPrivilege(own[0]?.privileges, 'VIEW_ALL_INSPECTIONS') ? users : own).map((user) => ({
      intId: Number(user.intId),
      name: `${user.first ?? ''} ${user.last ?? ''}`.trim(),
      shortName: `${user.first ?? ''} ${user.last?.charAt(0) ?? ''}`.trim(),
      color: user.calendarBackgroundColor ?? '',
    }));
  } catch (error) {
    logError(`Error in fetchInspector:: ${error}`);
    throw error;
  }
}
