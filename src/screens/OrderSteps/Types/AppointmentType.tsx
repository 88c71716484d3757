import { TitleCardList } from '@/components/buttons/TitleCard';
import { QavText } from '@/components/text/QavText';
import { INSPECTION_ONLY, INSPECTION_WITH_RADON, RADON_ONLY } from '@/foundation/constants/appConstants';
import { LABEL_REGULAR_ITALIC } from '@/foundation/constants/componentTypes';
import * as routes from '@/foundation/constants/routeNames';
import * as keys from '@/foundation/constants/stepKeys';
import { createRadon } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch } from '@/store/selectors';
import { StepPage } from '../StepPage';
import { useOrderStep } from '../useOrderStep';

/** Whether a new order books an inspection, a radon test, or both. */
export function AppointmentType() {
  const dispatch = useAppDispatch();
  const { order, save, saveSteps, leave } = useOrderStep(keys.TYPE_OF_APPOINTMENT, {});
  const chosen = order.TYPE_OF_APPOINTMENT.type || INSPECTION_ONLY.id;

  const choose = (type: string) => {
    for (const orderStep of [keys.RADON_DROP_OFF, keys.RADON_PICK_UP])
      dispatch(createRadon({ orderStep, data: {} }));
    save({ type });
    if (type === RADON_ONLY.id) saveSteps({ BOOK_INSPECTION_DURATION: { duration: 0 } });
  };
  const finish = () => {
    save({ type: chosen });
    leave(
      chosen === RADON_ONLY.id
        ? routes.CREATE_RADON_DROP_OFF_SELECT_USER
        : routes.CREATE_ORDER_BOOKING_DURATION,
    );
  };
  const choice = { selectedTypeId: chosen, onPress: choose };
  return (
    <StepPage title="Choose the type of appointment you want to book on your calendar" onFinish={finish}>
      <TitleCardList<string> label="Without radon" items={[INSPECTION_ONLY]} {...choice} />
      <QavText type={LABEL_REGULAR_ITALIC}>Select only if booking radon related appointments</QavText>
      <TitleCardList<string> label="With radon" items={[INSPECTION_WITH_RADON, RADON_ONLY]} {...choice} />
    </StepPage>
  );
}
