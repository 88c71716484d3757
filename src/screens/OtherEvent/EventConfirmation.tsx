import { useNavigation, useRoute } from '@react-navigation/native';
import { CALENDAR, NEW_CALENDAR_EVENT_DETAIL } from '@/foundation/constants/routeNames';
import { dayjs } from '@/foundation/format/dates';
import { inPlaceOfFlow, type Navigation } from '@/navigation/moves';
import { navigateToOtherEvent } from '@/navigation/navigationHelpers';
import { showDayInCalendar } from '@/navigation/showDayInCalendar';
import { ConfirmationPage } from '@/screens/NewAppointment/ConfirmationPage';
import { useAppDispatch } from '@/store/selectors';
import { setCalendar } from '@/store/slices';

/** The parameters of the confirmation's route. */
export interface BookedEvent {
  eventId?: string;
  eventIntId?: number;
  eventDate?: string;
}

export function EventConfirmation() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { eventId, eventIntId, eventDate } = (useRoute().params ?? {}) as BookedEvent;
  const start = dayjs(eventDate);
  const openEvent = () => {
    if (!eventId || !eventIntId) return;
    dispatch(setCalendar({ selectedDate: start }));
    const event = { orderId: eventId, id: eventIntId, isFuture: start.isAfter(dayjs()) };
    void dispatch(
      navigateToOtherEvent(inPlaceOfFlow(navigation), {
        ...event,
        screenName: NEW_CALENDAR_EVENT_DETAIL,
        backScreen: CALENDAR,
      }),
    );
  };
  return (
    <ConfirmationPage
      headline={'This event has been\nadded to your calendar!'}
      onCalendar={() => dispatch(showDayInCalendar(navigation, start))}
      link={{ label: 'TAKE ME TO MY EVENT', onPress: openEvent }}
    />
  );
}
