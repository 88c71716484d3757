import { useEffect } from 'react';
import { useSnackbar } from '@/components/overlays/Snackbar';
import { useArrivedMessage } from '@/navigation/useArrivedMessage';
import { copyText } from './ContactActions';

/** The snackbar of a person's card: it confirms a copy, and shows what a form has left under `references`. */
export function useCardNotices(references: readonly string[], copied = 'copied successfully!') {
  const { notice, showSnackBar, dismiss } = useSnackbar();
  const [arrived] = useArrivedMessage(references);
  useEffect(() => {
    if (arrived) showSnackBar(arrived);
  }, [arrived, showSnackBar]);
  const copy = async (value?: string | null) => {
    if (await copyText(value)) showSnackBar({ success: true, message: copied });
  };
  return { snackbar: { notice, onDismiss: dismiss }, showSnackBar, copy };
}
