import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { CREATE_ORDER_BOOKING_CONFIRMATION } from '@/foundation/constants/routeNames';
import { type Navigation, showAlone } from '@/navigation/moves';
import { bookAppointment } from '@/store/calendar/services/bookAppointment';
import { useAppDispatch } from '@/store/selectors';

/** What the summary's button does, and why it failed. */
export function useOrderSubmit() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const [error, setError] = useState('');

  const submitHandler = async () => {
    setError('');
    const { order: booked, message } = await dispatch(bookAppointment());
    if (!booked) return setError(message);
    showAlone(navigation, CREATE_ORDER_BOOKING_CONFIRMATION, booked);
  };

  return { error, submitHandler };
}
