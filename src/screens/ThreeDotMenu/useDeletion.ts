import { useNavigation } from '@react-navigation/native';
import { CALENDAR } from '@/foundation/constants/routeNames';
import { moveTo, type Navigation } from '@/navigation/moves';
import { NO_CONNECTION, type Outcome, TRY_AGAIN } from '@/orders/outcome';
import { notices } from '@/platform/notices';
import {
  deleteEventHandler,
  deleteInspectionHandler,
  deleteRadon,
} from '@/store/calendar/events/deleteAppointment';
import { useAppDispatch, useOtherEventDetail, useRadonDetail } from '@/store/selectors';
import { setMessage } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import type { ScreenKind } from './menuItems';

const ARE_YOU_SURE = 'Are you sure you want to delete?';
const gone = (what: string) => `${ARE_YOU_SURE} \nYour ${what} will be removed from your calendar.`;

interface Answer {
  text: string;
  onPress: () => void;
}

const ask = (title: string, message: string, ...answers: Answer[]) =>
  notices.alert(title, message, [...answers, { text: 'Cancel', style: 'destructive' }]);

/** Deletes the appointment shown, once the user agrees, and ends on the calendar. */
export function useDeletion(uuid: string, intId: number): Record<ScreenKind, () => void> {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const [event, radon] = [useOtherEventDetail(), useRadonDetail()].map((record) =>
    record?.id === uuid ? record : undefined,
  );

  const run = async (deletion: AppThunk<Promise<Outcome>>, reference?: string) => {
    const outcome = await dispatch(deletion);
    const isAnswered = !outcome.unanswered && outcome.message !== NO_CONNECTION;
    const leaves = isAnswered && navigation.isFocused();
    if (leaves && reference) dispatch(setMessage({ reference, ...outcome }));
    else notices.toast(outcome.message, 'long');
    if (!leaves) return;
    // closes the details in their tab, which would otherwise still show what is deleted
    navigation.getParent()?.goBack();
    moveTo(navigation, CALENDAR);
  };
  const notThere = () => notices.toast(TRY_AGAIN, 'long');

  return {
    inspection: () =>
      ask('Delete Appointment', gone('appointment'), {
        text: 'Delete Appointment',
        onPress: () => void run(deleteInspectionHandler({ id: uuid, orderId: intId })),
      }),
    event() {
      if (!event) return notThere();
      const one = () =>
        ask('Delete Event', gone('event'), {
          text: 'Delete Event',
          onPress: () => void run(deleteEventHandler(event, false)),
        });
      const series = () =>
        ask('Delete Event', gone('events'), {
          text: 'Delete Events',
          onPress: () => void run(deleteEventHandler(event, true)),
        });
      if (!event.recurringType) return one();
      ask(
        'Delete Event',
        'This is a recurring event.',
        { text: ' Delete this event only ', onPress: one },
        { text: ' Delete all events in this series ', onPress: series },
      );
    },
    radon: () =>
      radon
        ? ask('Radon', ARE_YOU_SURE, {
            text: ' Delete Radon ',
            onPress: () => void run(deleteRadon(radon), 'deleteRadon'),
          })
        : notThere(),
  };
}
