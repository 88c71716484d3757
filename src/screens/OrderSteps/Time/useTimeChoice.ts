import { use, useState } from 'react';
import { isOffered, type StartAndEndTime, writeSlot } from '@/calendar/timeSlots/availableTimeSlots';
import { hasBegunSince, hasPassedSince } from '@/calendar/timeSlots/bookingTime';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { useNow } from '@/components/hooks/useNow';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { type Asking, useFreeTimes } from './useFreeTimes';
import { useStartTimes } from './useStartTimes';

type BookedTime = OrderFilledData['BOOK_INSPECTION_TIME'];

interface Setting extends Omit<Asking, 'userId'> {
  /** In minutes. The end of the chosen time follows it. */
  duration: number;
  inspectorId: string | null | undefined;
  /** Gets the draft's record of every time that the user chooses. */
  onChoose?: (booking: BookedTime) => void;
}

/** The time at which the order stands at the office, which therefore counts it as taken. */
const ownStart = ({ EDIT_SETTINGS, BOOKING }: OrderFilledData) =>
  EDIT_SETTINGS?.loaded?.start ?? BOOKING?.booked?.orderDate;

/**
 * When an inspection takes place, and how to choose another time. A time that was chosen earlier counts only as long
 * as it is on offer: the duration or the inspector may have changed since.
 */
export function useTimeChoice(
  order: OrderFilledData,
  { duration, inspectorId, onChoose, ...asking }: Setting,
) {
  const now = useNow();
  const isOffline = use(GlobalContext).isOnline === false;
  const [firstInspectorId] = useState(inspectorId);
  const { date, timeSlot, isTimeOverride, chosenAt } = order.BOOK_INSPECTION_TIME;
  const slotFrom = (startTime: Moment) => ({ startTime, endTime: startTime.add(duration, 'minute') });
  const [opened] = useState<BookedTime>({ timeSlot, chosenAt });
  const [chosen, setChosen] = useState(opened);
  const kept = chosen.timeSlot?.startTime ? slotFrom(dayjs(chosen.timeSlot.startTime)) : undefined;
  const present = { timeSlot: kept && writeSlot(kept), chosenAt: chosen.chosenAt };
  const hasPassed = hasPassedSince(present, now);
  const today = useNow('day');
  const [chosenDay, setDay] = useState(() => (!hasPassed && date ? dayjs(date) : undefined));
  const day = chosenDay ?? today;
  const [isOverridden, override] = useState(isTimeOverride === true);
  const choosesFreely = isOverridden || isOffline;

  const { slots: officeTimes, retry } = useFreeTimes(day, duration, {
    ...asking,
    userId: inspectorId,
  });
  const { startTimes, firstOfWorkday, slotNamed } = useStartTimes(day, duration);

  // The office offers no time that has begun, also not the one that was free when the user chose it.
  const isAsChosen =
    inspectorId === firstInspectorId && present.timeSlot?.endTime === chosen.timeSlot?.endTime;
  const begun = kept && isAsChosen && hasBegunSince(present, now) && !hasPassed ? kept : undefined;
  const freeTimes =
    officeTimes && begun && !isOffered(officeTimes, begun) ? [begun, ...officeTimes] : officeTimes;

  const bookingOf = (startTime: Moment, at: string | undefined): BookedTime => {
    const slot = writeSlot(slotFrom(startTime));
    return { date: slot.startTime, timeSlot: slot, isTimeOverride: isOverridden, chosenAt: at };
  };
  const holds = (slot: StartAndEndTime) => {
    const { startTime, endTime } = slot;
    const isOwn = startTime.isSame(ownStart(order) ?? null, 'minute');
    if (isOwn && (inspectorId === firstInspectorId || startTime.isBefore(now))) return true;
    if (hasPassed) return false;
    return choosesFreely ? endTime.isSame(startTime, 'day') : isOffered(freeTimes, slot);
  };
  const slot = kept && holds(kept) ? kept : undefined;

  const choose = ({ startTime }: StartAndEndTime) => {
    const booking = bookingOf(startTime, dayjs().format(DATETIME_FORMAT));
    setChosen(booking);
    onChoose?.(booking);
  };
  return {
    isOffline,
    /** The user has chosen another day or time. */
    isChanged: chosen !== opened,
    day,
    /** Undefined while the user has to choose. */
    slot,
    /** The draft's record of `slot`. */
    booking: slot && bookingOf(slot.startTime, chosen.chosenAt),
    freeTimes,
    retry,
    /** The user chooses among all times of the day, not only the free ones. */
    choosesFreely,
    startTimes,
    firstOfWorkday,
    // The order keeps its time until another is chosen: a day alone would be no appointment.
    chooseDay(wanted: Moment) {
      setDay(wanted);
      setChosen({});
      override(false);
    },
    choose,
    chooseStart(label: string) {
      const named = slotNamed(label);
      if (named) choose(named);
    },
    override,
  };
}
