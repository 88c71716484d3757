import { useRef, useState } from 'react';
import { useFetched } from '@/components/hooks/useFetched';
import { useNow } from '@/components/hooks/useNow';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import * as clock from '@/orders/timeClock/timeClock';
import { getTimeClockDetail, updateTimeClock } from '@/orders/timeClock/timeClockRequests';
import { clockIn, useWorkdayEnd, writeTimeClock } from './writeTimeClock';

/** `days` is the first and the last day, with a blank between them. */
async function readRecords(days: string) {
  const [first = '', last] = days.split(' ');
  return getTimeClockDetail(await getUserIntId(), undefined, first, last);
}

/** The signed-in user's time on a day or in this week, whatever the order, and the actions that write to it. */
export function useTimeTracker() {
  const today = useNow('day');
  const workdayEnd = useWorkdayEnd();
  /** Without a `chosen` day it is today. */
  const [{ chosen, isWeek }, setShown] = useState<{ chosen?: Moment; isWeek: boolean }>({ isWeek: false });
  const day = chosen ?? today;
  const days = (isWeek ? [today.startOf('week'), today] : [day, day])
    .map((one) => one.format(DATE_FORMAT))
    .join(' ');
  const { answer: records, hasFailed, isLoading, retry: reload } = useFetched(readRecords, days);
  const [isWriting, setWriting] = useState(false);
  // Two taps can come before the buttons have gone.
  const isBusy = useRef(false);

  const write = async (send: () => Promise<unknown>) => {
    if (isBusy.current) return;
    isBusy.current = true;
    setWriting(true);
    await writeTimeClock(send, reload);
    setWriting(false);
    isBusy.current = false;
  };
  const latest = records?.at(-1);
  const change = (edit: (record: clock.TimeClockRecord) => clock.TimeClockRecord) => () =>
    write(() => updateTimeClock(edit(latest ?? {})));
  const isWaiting = isLoading || isWriting;

  return {
    today,
    day,
    isWeek,
    records,
    hasFailed,
    isWaiting,
    reload,
    view: isWeek || isWaiting || hasFailed ? undefined : clock.getTrackerView(day, latest, today),
    showDay: (other: Moment) =>
      setShown({ chosen: other.isSame(today, 'day') ? undefined : other, isWeek: false }),
    /** The two view buttons load again, also when their view shows already. */
    showView(showsWeek: boolean) {
      setShown({ chosen: showsWeek ? chosen : undefined, isWeek: showsWeek });
      reload();
    },
    submitClockIn: () => write(() => clockIn()),
    submitStartLunch: change((record) => clock.startBreak(record)),
    submitStopLunch: change((record) => clock.stopBreak(record)),
    submitClockOut: change((record) => clock.clockOut(record, workdayEnd)),
  };
}
