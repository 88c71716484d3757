import { use, useState } from 'react';
import { TitleCardList } from '@/components/buttons/TitleCard';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { QavText } from '@/components/text/QavText';
import { INSPECTION_ONLY, INSPECTION_WITH_RADON, RADON_ONLY } from '@/foundation/constants/appConstants';
import { LABEL_REGULAR_ITALIC } from '@/foundation/constants/componentTypes';
import { RADON_DROP_OFF, RADON_PICK_UP, TYPE_OF_APPOINTMENT } from '@/foundation/constants/stepKeys';
import { hasRadonVisits } from '@/orders/drafts/appointmentType';
import { loadRadonLists } from '@/store/calendar/services/attachedOrder';
import { createRadon } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch } from '@/store/selectors';
import { StepPage } from '../../shared/StepPage';
import { useOrderStep } from '../useOrderStep';

/** Whether a new order books an inspection, a radon test, or both. Radon visits can only be booked online. */
export function AppointmentType() {
  const dispatch = useAppDispatch();
  const isOffline = use(GlobalContext).isOnline === false;
  const { order, save, saveSteps, goOn } = useOrderStep(TYPE_OF_APPOINTMENT, {});
  const [error, setError] = useState('');
  const chosen = order.TYPE_OF_APPOINTMENT.type || INSPECTION_ONLY.id;
  const hasRadon = hasRadonVisits(order);

  const choose = (type: string) => {
    for (const orderStep of [RADON_DROP_OFF, RADON_PICK_UP]) dispatch(createRadon({ orderStep, data: {} }));
    save({ type });
    if (type === RADON_ONLY.id)
      saveSteps({ BOOK_INSPECTION_DURATION: { duration: 0 }, BOOK_INSPECTION_TIME: {} });
  };
  const finish = async () => {
    save({ type: chosen });
    const { success, message } = hasRadon ? await dispatch(loadRadonLists()) : { success: true, message: '' };
    setError(message);
    if (success) goOn();
  };
  const choice = { selectedTypeId: chosen, onPress: choose };
  return (
    <StepPage
      title="Choose the type of appointment you want to book on your calendar"
      error={error}
      canFinish={!(isOffline && hasRadon)}
      offlineMessage="Radon appointments can only be booked while online."
      onFinish={() => void finish()}
    >
      <TitleCardList<string> label="Without radon" items={[INSPECTION_ONLY]} {...choice} />
      <QavText type={LABEL_REGULAR_ITALIC}>Select only if booking radon related appointments</QavText>
      <TitleCardList<string>
        label="With radon"
        items={[INSPECTION_WITH_RADON, RADON_ONLY]}
        isDisabled={isOffline}
        {...choice}
      />
    </StepPage>
  );
}
