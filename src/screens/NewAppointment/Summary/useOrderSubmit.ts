import { useFocusEffect, useNavigation } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { CREATE_ORDER_BOOKING_CONFIRMATION } from '@/foundation/constants/routeNames';
import { getObjectData, removeSetItem } from '@/foundation/storage/keyValueStorage';
import { IS_PAC_SERVICE_ADDED } from '@/foundation/storage/storageKeys';
import { type Navigation, showAlone } from '@/navigation/moves';
import { openSavedOrder } from '@/navigation/navigationHelpers';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { notices } from '@/platform/notices';
import { bookOrder } from '@/store/orders/drafts/bookOrder';
import { editRadonClear } from '@/store/orders/drafts/draftSlices';
import { saveOrderEdit } from '@/store/orders/drafts/saveOrderEdit';
import { useAppDispatch } from '@/store/selectors';
import { setMessage } from '@/store/slices';

/** What the summary's button does, and why it failed. */
export function useOrderSubmit(order: OrderFilledData) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const [error, setError] = useState('');

  const submitHandler = async () => {
    setError('');
    const { order: booked, message } = await dispatch(bookOrder());
    if (!booked) return setError(message);
    showAlone(navigation, CREATE_ORDER_BOOKING_CONFIRMATION, booked);
  };

  const submitEditHandler = async () => {
    setError('');
    const orderUUID = order.EDIT_SETTINGS?.orderUUID ?? '';
    const { success, message } = await dispatch(saveOrderEdit(orderUUID));
    if (!success) return setError(message);
    dispatch(setMessage({ reference: 'editInspection', success, message }));
    dispatch(editRadonClear());
    const outer = navigation.getParent<Navigation>();
    outer.goBack();
    await dispatch(openSavedOrder(outer, orderUUID));
  };

  return { error, submitHandler, submitEditHandler };
}

const RESEND =
  'Adding Pay at Close requires\nyour customer to sign an\nadditional agreement. Please \nvisit the desktop version of QAV\nto re-send the agreement.';

/** Reminds that an agreement which is signed does not cover the pay at close that was just added. */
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
