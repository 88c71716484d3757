import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { outdatedTime } from '@/calendar/timeSlots/bookingTime';
import { CREATE_ORDER_BOOKING_CONFIRMATION } from '@/foundation/constants/routeNames';
import { isOnline } from '@/foundation/isOnline';
import { type Navigation, showAlone } from '@/navigation/moves';
import { openSavedOrder } from '@/navigation/navigationHelpers';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { bookAppointment } from '@/store/calendar/services/bookAppointment';
import { editRadonClear } from '@/store/orders/drafts/draftSlices';
import { saveOrderEdit } from '@/store/orders/drafts/saveOrderEdit';
import { useAppDispatch } from '@/store/selectors';
import { setMessage } from '@/store/slices';

/** Books or saves the order of the summary page. `error` says why that failed, until another time is chosen. */
export function useOrderSubmit(order: OrderFilledData) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { startTime, endTime } = order.BOOK_INSPECTION_TIME.timeSlot ?? {};
  const time = `${startTime}-${endTime}`;
  const [failure, setFailure] = useState({ message: '', time });
  const setError = (message: string) => setFailure({ message, time });

  const submitHandler = async () => {
    const outdated = outdatedTime(order);
    setError(outdated ?? '');
    if (outdated) return;
    const { order: booked, message } = await dispatch(bookAppointment());
    if (!booked) return setError(message);
    showAlone(navigation, CREATE_ORDER_BOOKING_CONFIRMATION, booked);
  };

  const submitEditHandler = async () => {
    setError('');
    const orderUUID = order.EDIT_SETTINGS?.orderUUID ?? '';
    const wasOnline = isOnline();
    const { success, message } = await dispatch(saveOrderEdit(orderUUID));
    if (!success) return setError(message);
    if (wasOnline) dispatch(setMessage({ reference: 'editInspection', success, message }));
    dispatch(editRadonClear());
    const outer = navigation.getParent<Navigation>();
    outer.goBack();
    await dispatch(openSavedOrder(outer, orderUUID));
  };

  return { error: failure.time === time ? failure.message : '', submitHandler, submitEditHandler };
}
