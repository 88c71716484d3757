import { use, useState } from 'react';
import { readSlot, type StartAndEndTime } from '@/calendar/timeSlots/availableTimeSlots';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { BOOK_INSPECTION_TIME, RADON_DROP_OFF } from '@/foundation/constants/stepKeys';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { hasRadonVisits } from '@/orders/drafts/appointmentType';
import { createRadon } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch } from '@/store/selectors';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { timesOf } from './BookInspectionTimeCard';
import { useFreeTimes } from './useFreeTimes';
import { useStartTimes } from './useStartTimes';

/** The day and the time of an inspection, and how to choose others. */
export function useBookInspectionTime(props: OrderStepProps) {
  const dispatch = useAppDispatch();
  const { isOnline } = use(GlobalContext);
  const { isEdit, isInSheet, order, save, goOn, nextRoute, goBack } = useOrderStep(
    BOOK_INSPECTION_TIME,
    props,
  );
  const duration = Number(order.BOOK_INSPECTION_DURATION.duration) || 0;

  // as it was when the step opened
  const [booked] = useState(() => {
    const { date, timeSlot, isTimeOverride } = order.BOOK_INSPECTION_TIME;
    const slot = readSlot(timeSlot);
    const start = order.EDIT_SETTINGS?.loaded?.start;
    return {
      day: dayjs(date || undefined),
      slot,
      isOverridden: isTimeOverride === true,
      /** The draft has a new time that is not saved yet: the office has refused the edit, or it goes on. */
      isMoved: Boolean(start && slot) && !slot?.startTime.isSame(start, 'minute'),
    };
  });
  const [day, setDay] = useState<Moment>(booked.day);
  const [slot, setSlot] = useState(booked.slot);
  const [isOverridden, setOverridden] = useState(booked.isOverridden);
  const [isChanged, setChanged] = useState(false);

  const { startTimes, firstOfWorkday, slotNamed } = useStartTimes(day, duration);

  const isOffline = isOnline === false;
  const { slots: freeTimes, retry } = useFreeTimes(day, duration, {
    isOnline: !isOffline,
    // in a sheet, going back would leave the page of the order behind it
    onFailure: isInSheet ? undefined : goBack,
  });

  const choosesFreely = isOverridden || isOffline;
  const times = slot && timesOf(slot, ' - ');
  const isOnOffer = choosesFreely
    ? startTimes.some(({ label }) => label === times)
    : freeTimes?.some((free) => timesOf(free, ' - ') === times) === true;

  const book = (timeSlot: StartAndEndTime | undefined) => {
    if (nextRoute) save({ date: day, timeSlot, isTimeOverride: isOverridden });
  };
  const choose = (chosen: StartAndEndTime) => {
    setSlot(chosen);
    setChanged(true);
    book(chosen);
  };

  return {
    isEdit,
    isOffline,
    day,
    slot,
    freeTimes,
    retry,
    /** The user chooses among all times of the day, not only the free ones. */
    choosesFreely,
    startTimes,
    firstOfWorkday,
    /** The time that the order has had so far, on its own day. */
    currentSlot: isEdit && !booked.isMoved && day.isSame(booked.day, 'day') ? booked.slot : undefined,
    canFinish: isEdit ? isChanged || (booked.isMoved && isOnOffer) : slot !== undefined,
    // The order keeps its time until another is chosen: a day alone would be no appointment.
    chooseDay(chosen: Moment) {
      setDay(chosen);
      setSlot(undefined);
      setOverridden(false);
      setChanged(false);
    },
    choose,
    chooseStart(label: string) {
      const chosen = slotNamed(label);
      if (chosen) choose(chosen);
    },
    override(wanted: boolean) {
      setOverridden(wanted);
      setChanged(false);
    },
    finish() {
      if (!isEdit) book(slot);
      // The time of the radon visit depends on that of the inspection, so it is asked for again.
      if (!isEdit && hasRadonVisits(order)) dispatch(createRadon({ orderStep: RADON_DROP_OFF, data: {} }));
      goOn();
    },
  };
}
