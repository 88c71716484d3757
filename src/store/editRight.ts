import { notices } from '@/platform/notices';
import { hasPrivilege } from '@/session/privileges';
import type { AppThunk } from './thunks';

/** Whether the user may change inspections. Tells whoever may not. */
export const mayEditInspections = (): AppThunk<boolean> => (_, getState) => {
  const isAllowed = hasPrivilege(getState().userPrivileges.data, 'EDIT_INSPECTIONS');
  if (!isAllowed)
    notices.alert('Not allowed', 'You do not have permission to edit inspections.', [{ text: 'Okay' }]);
  return isAllowed;
};
