import { useState } from 'react';
import type { Change } from '../../document/change';
import { useReportNavigation } from '../../navigation/hooks';
import { useEdit } from '../../store/hooks';

/** For a screen that keeps its input until DONE or SAVE. After a failure it stays, with that input. */
export function useSaveAndLeave(page: string) {
  const navigation = useReportNavigation();
  const edit = useEdit(page);
  const [isSaving, setSaving] = useState(false);
  const save = async (change: Change) => {
    setSaving(true);
    if (!(await edit(change))) setSaving(false);
    // Not when the back arrow was pressed meanwhile.
    else if (navigation.isFocused()) navigation.goBack();
  };
  return { save, isSaving };
}
