import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { outdatedTime } from '@/calendar/timeSlots/bookingTime';
import { CALENDAR, CREATE_ORDER } from '@/foundation/constants/routeNames';
import { isOnline } from '@/foundation/isOnline';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { useWayOut } from '@/navigation/leaving/useWayOut';
import { moveTo, type Navigation } from '@/navigation/moves';
import { openSavedOrder } from '@/navigation/navigationHelpers';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { notices } from '@/platform/notices';
import { useInspectorCheck } from '@/screens/OrderSteps/People/useInspectors';
import { bookOrder } from '@/store/orders/drafts/bookOrder';
import { editRadonClear } from '@/store/orders/drafts/draftSlices';
import { saveOrderEdit } from '@/store/orders/drafts/saveOrderEdit';
import { saveAgentDetails } from '@/store/people/saveAgentDetails';
import {
  useAgentsList,
  useAppDispatch,
  useClientsList,
  useCreateOrder,
  useEditOrder,
} from '@/store/selectors';
import { setMessage } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import { missingText, peopleOf } from './formRules';

const BOOKED_ON_PHONE = 'It is in the calendar, and goes to the office when you have a connection again.';

/**
 * Replaces the form with the calendar and opens the order over it. If the order can't be loaded, the calendar stays.
 */
const showBookedOrder =
  (navigation: Navigation, orderUUID: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    moveTo(navigation, CALENDAR);
    await dispatch(openSavedOrder(navigation, orderUUID, CALENDAR));
    if (getState().inspectionDetailById.data?.id === orderUUID)
      dispatch(setMessage({ reference: 'NewInspection', success: true, message: 'Inspection Booked!' }));
  };

/** The order that the form shows, and the actions that send or discard it. After a failure the form stays open. */
export function useFormSubmit() {
  const dispatch = useAppDispatch();
  const outer = useNavigation<Navigation>().getParent<Navigation>();
  const created = useCreateOrder();
  const edited = useEditOrder();
  // A success empties the drafts while the form is still visible, so the form keeps `isEdit` and the order that it
  // has sent.
  const [isEdit] = useState(edited.EDIT_SETTINGS?.isEdit === true);
  const [sent, setSent] = useState<OrderFilledData>();
  const [error, setError] = useState('');
  const order = sent ?? (isEdit ? edited : created);
  const people = peopleOf(order, useClientsList(), useAgentsList());
  const hasInspector = useInspectorCheck();

  const begin = () => {
    setError('');
    setSent(order);
  };
  const fail = (message: string) => {
    setError(message);
    setSent(undefined);
  };

  const submitHandler = async () => {
    const wasOnline = isOnline();
    begin();
    const { order: booked, message } = await dispatch(bookOrder());
    if (!booked) return fail(message);
    await dispatch(saveAgentDetails(booked.id, order.AGENT_INFO));
    if (wasOnline) return dispatch(showBookedOrder(outer, booked.id));
    outer.goBack();
    notices.alert('Inspection Booked!', BOOKED_ON_PHONE);
  };

  const submitEditHandler = async () => {
    const orderUUID = order.EDIT_SETTINGS?.orderUUID ?? '';
    const wasOnline = isOnline();
    begin();
    const { success, message } = await dispatch(saveOrderEdit(orderUUID));
    if (!success) return fail(message);
    await dispatch(saveAgentDetails(orderUUID, order.AGENT_INFO));
    dispatch(editRadonClear());
    if (wasOnline) dispatch(setMessage({ reference: 'editInspection', success, message }));
    outer.goBack();
  };

  const cancel = () =>
    askToLeave('order', () => {
      dispatch(discardDrafts(CREATE_ORDER));
      moveTo(outer, CALENDAR);
    });
  useWayOut(cancel);

  return {
    isEdit,
    order,
    people,
    error,
    submit() {
      if (sent) return;
      const missing = isEdit ? outdatedTime(order) : missingText(order, people);
      if (missing) notices.alert(missing);
      else if (isEdit) void submitEditHandler();
      else if (hasInspector(order.INSPECTION_INSPECTOR)) void submitHandler();
    },
    cancel,
  };
}
