import { useNavigation, useRoute } from '@react-navigation/native';
import { getEventByRadonOrderIdAndAppointmentType } from '@/calendar/events/eventRequests';
import { getKnownRadonTypeIds } from '@/calendar/radon/radonAppointmentTypes';
import { CALENDAR, RADON_DETAILS } from '@/foundation/constants/routeNames';
import { TRY_AGAIN } from '@/foundation/constants/texts';
import { dayjs, type MomentInput } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { inPlaceOfFlow, type Navigation } from '@/navigation/moves';
import { navigateToInspection, navigateToRadon } from '@/navigation/navigationHelpers';
import { showDayInCalendar } from '@/navigation/showDayInCalendar';
import { notices } from '@/platform/notices';
import {
  useAppDispatch,
  useEditOrder,
  useLoggedInUser,
  useRadonAppointmentTypeList,
} from '@/store/selectors';
import { AppFeedbackYesNo } from '../AppFeedback/AppFeedbackYesNo';
import { useReviewQuestion } from '../AppFeedback/useReviewQuestion';
import { ConfirmationPage } from './ConfirmationPage';

/** The parameters of the confirmation's route. */
interface BookedOrder {
  orderId?: number;
  id: string;
  orderDate?: MomentInput;
  duration?: number;
  /** The inspector's integer id in an answer of the office, the UUID in a booking made on the phone. */
  inspector1ID?: number | string;
  /** For an order without duration: which of its radon visits to open, and the day to show. */
  radonAppointmentTypeId?: number;
  relatedEventDate?: MomentInput;
}

const isAhead = (date: MomentInput) => Boolean(date) && dayjs(date).isAfter(dayjs());

export function BookingConfirmation() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { id: orderUUID, orderId, orderDate, ...booked } = (useRoute().params ?? {}) as BookedOrder;
  const user = useLoggedInUser();
  const radonTypes = useRadonAppointmentTypeList();
  const isEdit = useEditOrder().EDIT_SETTINGS?.isEdit;
  const feedback = useReviewQuestion();
  const hasDuration = Number(booked.duration) > 0;
  const isMine = [user.intId, user.id].some((id) => id && String(id) === String(booked.inspector1ID));

  const goToCalendar = () =>
    dispatch(
      showDayInCalendar(
        navigation,
        dayjs((hasDuration && orderDate) || booked.relatedEventDate || undefined),
      ),
    );

  const openRadonVisit = async (orderIntId: number) => {
    const typeId = booked.radonAppointmentTypeId;
    const visit = typeId && (await getEventByRadonOrderIdAndAppointmentType(orderIntId, typeId));
    if (!visit) return goToCalendar();
    await dispatch(
      navigateToRadon(inPlaceOfFlow(navigation), {
        orderId: visit.id ?? '',
        id: visit.intId ?? 0,
        orderUUID,
        isFuture: isAhead(visit.startDate) || isAhead(visit.radonOrder?.date),
        isKnownRadon: getKnownRadonTypeIds(radonTypes).includes(Number(visit.radonAppointmentTypeId)),
        screenName: RADON_DETAILS,
        backScreen: CALENDAR,
      }),
    );
  };
  const openOrder = () => {
    if (!orderId) return;
    if (hasDuration) {
      const when = { isScheduled: Boolean(orderDate), isFuture: isAhead(orderDate) };
      const order = { orderUUID, orderIntId: orderId, ...when, backScreen: CALENDAR };
      return void dispatch(navigateToInspection(inPlaceOfFlow(navigation), order));
    }
    openRadonVisit(orderId).catch((error) => {
      logError(`Error in getEventByRadonOrderIdAndAppointmentType ${error}`);
      notices.alert('Error', TRY_AGAIN, [{ text: 'Okay' }]);
    });
  };

  return (
    <>
      <ConfirmationPage
        headline={`Your inspection is successfully ${isEdit ? 'updated' : 'booked'}!`}
        text="We'll take care of the rest from here. Your customers will receive SMS messages and emails based on your account settings."
        onCalendar={goToCalendar}
        link={isMine ? { label: 'Take me to my order', onPress: openOrder } : undefined}
      />
      <AppFeedbackYesNo refRBBottomSheetAppFeedback={feedback} />
    </>
  );
}
