import { use, useState } from 'react';
import type { StartAndEndTime } from '@/calendar/timeSlots/availableTimeSlots';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { BOOK_INSPECTION_TIME } from '@/foundation/constants/stepKeys';
import { dayjs, type Moment } from '@/foundation/format/dates';
import type { ChosenUser } from '@/orders/drafts/drafts';
import { useDurationProposal } from '@/screens/OrderSteps/Time/useBookingDuration';
import { useFreeTimes } from '@/screens/OrderSteps/Time/useFreeTimes';
import { useStartTimes } from '@/screens/OrderSteps/Time/useStartTimes';
import { type OrderStepProps, useOrderStep } from '@/screens/OrderSteps/useOrderStep';
import { useLoggedInUser } from '@/store/selectors';

/** The duration that the request sends for an order without one. */
const FALLBACK_MINUTES = 60;

/** The inspector, the duration and the time of an order. Only `finish` writes them to the draft. */
export function useInspectorAndTime(props: OrderStepProps) {
  const isOffline = use(GlobalContext).isOnline === false;
  const user = useLoggedInUser();
  const { isEdit, order, saveSteps, goOn } = useOrderStep(BOOK_INSPECTION_TIME, props);
  const { INSPECTION_INSPECTOR: entry, BOOK_INSPECTION_TIME: booked } = order;

  const held = isEdit ? entry.inspector1 : entry.id ? entry : undefined;
  const [inspector, setInspector] = useState<ChosenUser | undefined>(held ?? (user.radon ? user : undefined));

  const { known, officeDefault, proposal, choices } = useDurationProposal(order);
  const [chosenMinutes, setMinutes] = useState(known);
  const duration = chosenMinutes || proposal?.minutes || officeDefault || FALLBACK_MINUTES;

  const [day, setDay] = useState(() => dayjs(booked.date || undefined));
  // Only the start is held: the end follows the duration.
  const [start, setStart] = useState(() =>
    booked.timeSlot?.startTime ? dayjs(booked.timeSlot.startTime) : undefined,
  );
  const slot = start && { startTime: start, endTime: start.add(duration, 'minute') };
  const [isTimeOverride, override] = useState(booked.isTimeOverride === true);

  const hasDuration = chosenMinutes > 0 || proposal !== undefined;
  const { slots: freeTimes, retry } = useFreeTimes(day, duration, {
    isOnline: !isOffline && hasDuration,
    skipsEarlierDays: true,
  });
  const { startTimes, firstOfWorkday, slotNamed } = useStartTimes(day, duration);

  return {
    isOffline,
    inspector,
    setInspector,
    duration,
    hasDuration,
    /** Empty until the office has proposed one. */
    choices,
    setMinutes,
    day,
    chooseDay(chosen: Moment) {
      setDay(chosen);
      setStart(undefined);
      override(false);
    },
    slot,
    freeTimes,
    retry,
    choose: ({ startTime }: StartAndEndTime) => setStart(startTime),
    /** The user chooses among all times of the day, not only the free ones. */
    choosesFreely: isTimeOverride || isOffline,
    override,
    startTimes,
    firstOfWorkday,
    chooseStart: (label: string) => setStart(slotNamed(label)?.startTime),
    finish() {
      // The request reads `id`; an edit's box reads `inspector1`.
      const isChanged = inspector && inspector.id !== held?.id;
      saveSteps({
        ...(isChanged && {
          INSPECTION_INSPECTOR: isEdit ? { id: inspector.id, inspector1: inspector } : inspector,
        }),
        BOOK_INSPECTION_DURATION: { duration },
        BOOK_INSPECTION_TIME: { date: day, timeSlot: slot, isTimeOverride },
      });
      goOn();
    },
  };
}
