import { hasPrivilege, type Privilege } from '@/session/privileges';
import { useUserPrivileges } from '@/store/selectors';

/** A hook that tells whether the signed-in user holds a privilege; false until the privileges are loaded. */
const holds = (privilege: Privilege) => (): boolean => hasPrivilege(useUserPrivileges(), privilege);

export const useCanUserCreateInspections = holds('CREATE_INSPECTIONS');
export const useCanUserEditInspections = holds('EDIT_INSPECTIONS');
export const useCanUserDeleteInspections = holds('DELETE_INSPECTIONS');
