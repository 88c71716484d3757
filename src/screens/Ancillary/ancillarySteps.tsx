import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { OTHER_SERVICE } from '@/calendar/ancillary/ancillaryRequests';
import { isOffered, readSlot, writeSlot } from '@/calendar/timeSlots/availableTimeSlots';
import { TitleCardList } from '@/components/buttons/TitleCard';
import { TextField } from '@/components/inputs/TextField';
import * as routes from '@/foundation/constants/routeNames';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { moveTo, type Navigation } from '@/navigation/moves';
import type { ChosenUser } from '@/orders/drafts/drafts';
import { InspectorPicker } from '@/screens/OrderSteps/People/InspectorPicker';
import { useInspectorCheck } from '@/screens/OrderSteps/People/useInspectors';
import { FreeTimeList } from '@/screens/OrderSteps/Time/FreeTimeList';
import { useFreeTimes } from '@/screens/OrderSteps/Time/useFreeTimes';
import { StepPage } from '@/screens/shared/StepPage';
import { WeekStrip } from '@/screens/shared/WeekStrip';
import { createAncillary } from '@/store/orders/drafts/draftSlices';
import {
  useAppDispatch,
  useCalendarSelectedDate,
  useCreateAncillary,
  useLoggedInUser,
} from '@/store/selectors';

const SERVICES = ['Radon', 'Sewer Scope', 'Consulting', OTHER_SERVICE].map((title) => ({ id: title, title }));

export function AncillaryServiceType() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const [service, setService] = useState('');
  const [name, setName] = useState('');
  const isOther = service === OTHER_SERVICE;
  const finish = () => {
    dispatch(
      createAncillary({
        ancillaryStep: 'ANCILLARY_SERVICE',
        data: { service, otherService: isOther ? name : '' },
      }),
    );
    moveTo(navigation, routes.ATTACH_TO_ORDER);
  };
  return (
    <StepPage
      title="Select ancillary service"
      canFinish={Boolean(isOther ? name.trim() : service)}
      onFinish={finish}
    >
      <TitleCardList label="Service" items={SERVICES} selectedTypeId={service} onPress={setService} />
      {isOther && <TextField isFocused label="Other Service" defaultValue={name} onChange={setName} />}
    </StepPage>
  );
}

/** The step that chooses the inspector. An inspector who leaves it empty books for himself. */
export function AncillaryInspector() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const chosen = useCreateAncillary().ANCILLARY_INSPECTOR;
  const user = useLoggedInUser();
  const hasInspector = useInspectorCheck();
  const choose = (data: ChosenUser) =>
    dispatch(createAncillary({ ancillaryStep: 'ANCILLARY_INSPECTOR', data }));
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the step opens
  useEffect(() => {
    if (!chosen.id && user.radon) choose(user);
  }, []);
  return (
    <StepPage
      title="Who is performing this inspection?"
      onFinish={() => hasInspector(chosen) && moveTo(navigation, routes.SELECT_ANCILLARY_DATE_TIME)}
    >
      <InspectorPicker chosen={chosen} onChoose={choose} />
    </StepPage>
  );
}

const SLOT_MINUTES = 30;

/** Offers the free half hours of the chosen inspector. */
export function AncillaryBookTime() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { ANCILLARY_DATE: booked, ANCILLARY_INSPECTOR: inspector } = useCreateAncillary();
  const stored = readSlot(booked.timeSlot);
  const calendarDay = useCalendarSelectedDate();
  const [{ day, slot }, setChoice] = useState(() => {
    const proposed = stored?.startTime ?? calendarDay;
    return proposed.isBefore(dayjs(), 'day')
      ? { day: dayjs(), slot: undefined }
      : { day: proposed, slot: stored };
  });
  const { slots } = useFreeTimes(day, SLOT_MINUTES, {
    userId: inspector.id,
    onFailure: navigation.goBack,
  });
  return (
    <StepPage
      title="Book an inspection time"
      canFinish={slot !== undefined && isOffered(slots, slot)}
      onFinish={() => moveTo(navigation, routes.ANCILLARY_SUMMARY)}
    >
      <WeekStrip selected={day} onSelect={(chosen) => setChoice({ day: chosen, slot: undefined })} />
      <FreeTimeList
        heading="Available timeslots"
        slots={slots}
        chosen={slot}
        onChoose={(timeSlot) => {
          setChoice({ day, slot: timeSlot });
          const data = { date: day.format(DATE_FORMAT), timeSlot: writeSlot(timeSlot) };
          dispatch(createAncillary({ ancillaryStep: 'ANCILLARY_DATE', data }));
        }}
      />
    </StepPage>
  );
}
