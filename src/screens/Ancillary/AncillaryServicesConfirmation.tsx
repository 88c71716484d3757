import { useNavigation } from '@react-navigation/native';
import { dayjs } from '@/foundation/format/dates';
import type { Navigation } from '@/navigation/moves';
import { showDayInCalendar } from '@/navigation/showDayInCalendar';
import { AppFeedbackYesNo } from '@/screens/AppFeedback/AppFeedbackYesNo';
import { useReviewQuestion } from '@/screens/AppFeedback/useReviewQuestion';
import { ConfirmationPage } from '@/screens/NewAppointment/ConfirmationPage';
import { useAppDispatch } from '@/store/selectors';

export function AncillaryServicesConfirmation() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const feedback = useReviewQuestion();
  return (
    <>
      <ConfirmationPage
        headline="Your Ancillary service is successfully booked!"
        text="We'll take care of the rest from here. Your customers will receive SMS messages and emails based on your account settings."
        onCalendar={() => dispatch(showDayInCalendar(navigation, dayjs()))}
      />
      <AppFeedbackYesNo refRBBottomSheetAppFeedback={feedback} />
    </>
  );
}
