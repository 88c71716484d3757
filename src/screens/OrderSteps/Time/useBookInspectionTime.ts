import { useState } from 'react';
import { readSlot } from '@/calendar/timeSlots/availableTimeSlots';
import { BOOK_INSPECTION_TIME, RADON_DROP_OFF } from '@/foundation/constants/stepKeys';
import type { Moment } from '@/foundation/format/dates';
import { hasRadonVisits } from '@/orders/drafts/appointmentType';
import { createRadon } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch } from '@/store/selectors';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { useTimeChoice } from './useTimeChoice';

/** The day and the time of an inspection, and how to choose others. */
export function useBookInspectionTime(props: OrderStepProps) {
  const dispatch = useAppDispatch();
  const { isEdit, isInSheet, order, save, goOn, nextRoute, goBack } = useOrderStep(
    BOOK_INSPECTION_TIME,
    props,
  );
  // as it was when the step opened
  const [booked] = useState(() => {
    const slot = readSlot(order.BOOK_INSPECTION_TIME.timeSlot);
    const start = order.EDIT_SETTINGS?.loaded?.start;
    return {
      slot,
      /** The draft has a new time that is not saved yet: the office has refused the edit, or it goes on. */
      isMoved: Boolean(start && slot) && !slot?.startTime.isSame(start, 'minute'),
    };
  });
  const [isChanged, setChanged] = useState(false);
  const write = (booking: typeof order.BOOK_INSPECTION_TIME | undefined) => {
    if (nextRoute && booking) save(booking);
  };
  const time = useTimeChoice(order, {
    duration: Number(order.BOOK_INSPECTION_DURATION.duration) || 0,
    inspectorId: order.INSPECTION_INSPECTOR.id,
    // in a sheet, going back would leave the page of the order behind it
    onFailure: isInSheet ? undefined : goBack,
    onChoose(booking) {
      setChanged(true);
      write(booking);
    },
  });
  // Whether a longer inspection has room where it is, only the user can tell: the office counts its time as taken.
  const isResized = time.choosesFreely && !time.slot?.endTime.isSame(booked.slot?.endTime, 'minute');

  return {
    ...time,
    isEdit,
    /** The time that the order has had so far, on its own day. */
    currentSlot:
      isEdit && !booked.isMoved && booked.slot?.startTime.isSame(time.day, 'day') ? booked.slot : undefined,
    canFinish: time.slot !== undefined && (!isEdit || isChanged || booked.isMoved || isResized),
    chooseDay(day: Moment) {
      time.chooseDay(day);
      setChanged(false);
    },
    override(wanted: boolean) {
      time.override(wanted);
      setChanged(false);
    },
    finish() {
      if (!isEdit) write(time.booking);
      // The time of the radon visit depends on that of the inspection, so it is asked for again.
      if (!isEdit && hasRadonVisits(order)) dispatch(createRadon({ orderStep: RADON_DROP_OFF, data: {} }));
      goOn();
    },
  };
}
