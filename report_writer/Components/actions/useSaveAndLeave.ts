import { useState } from 'react';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import type { Change } from '../../document/change';
import { useReportNavigation } from '../../navigation/hooks';
import { useEdit } from '../../store/hooks';

/**
 * For a screen that keeps its input until DONE or SAVE. After a failure it stays, with that input. While it
 * `hasInput`, leaving it in another way asks first.
 */
export function useSaveAndLeave(page: string, hasInput: boolean) {
  const navigation = useReportNavigation();
  const edit = useEdit(page);
  const [isSaving, setSaving] = useState(false);
  useAskBeforeLoss(hasInput && !isSaving);
  /** Without a change it only leaves: even an empty answer would replace what a colleague has entered meanwhile. */
  const save = async (change: Change | undefined) => {
    setSaving(true);
    if (change && !(await edit(change))) setSaving(false);
    // Not when the back arrow was pressed meanwhile.
    else if (navigation.isFocused()) navigation.goBack();
  };
  return { save, isSaving };
}
