import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { getObjectData, removeSetItem } from '@/foundation/storage/keyValueStorage';
import { IS_PAC_SERVICE_ADDED } from '@/foundation/storage/storageKeys';
import { notices } from '@/platform/notices';

const RESEND =
  'Adding Pay at Close requires\nyour customer to sign an\nadditional agreement. Please \nvisit the desktop version of QAV\nto re-send the agreement.';

/**
 * If pay at close was just added to an order whose agreement is signed already, tells the user to send the agreement
 * again.
 */
export function useResendReminder(isSigned: boolean): void {
  useFocusEffect(
    useCallback(() => {
      if (!isSigned) return;
      void getObjectData(IS_PAC_SERVICE_ADDED).then((isAdded) => {
        if (isAdded)
          notices.alert('Re-send Inspection Agreement', RESEND, [
            { text: 'OK', onPress: () => void removeSetItem(IS_PAC_SERVICE_ADDED) },
          ]);
      });
    }, [isSigned]),
  );
}
