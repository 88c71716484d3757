import { useState } from 'react';
import { useNow } from '@/components/hooks/useNow';
import { CLOCK_OUT_VIEW } from '@/foundation/constants/appConstants';
import { MUST_SYNC_FIRST, TRY_AGAIN } from '@/orders/outcome';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import * as clock from '@/orders/timeClock/timeClock';
import {
  forgottenRecord,
  getTimeClockRecordsToday,
  type TimeClockDay,
} from '@/orders/timeClock/timeClockDay';
import { updateTimeClock } from '@/orders/timeClock/timeClockRequests';
import { notices } from '@/platform/notices';
import { clockIn, useWorkdayEnd, writeTimeClock } from './writeTimeClock';

/** The signed-in user's time on an order today, and the actions that write to it. It is stored only at the office. */
export function useTimeClock(order: ShownOrder) {
  const today = useNow('day');
  const workdayEnd = useWorkdayEnd();
  const [day, setDay] = useState<TimeClockDay>();
  const [isBusy, setBusy] = useState(false);
  /** Why no button of the clock is shown. */
  const [problem, setProblem] = useState('');

  const read = async () => {
    setProblem('');
    try {
      const orderId = await officeOrderId(order.id, order.orderId);
      if (orderId) setDay(await getTimeClockRecordsToday(orderId));
      else setProblem(MUST_SYNC_FIRST);
    } catch {
      setProblem(TRY_AGAIN);
    }
  };
  const whileBusy = async (work: () => Promise<void>) => {
    setBusy(true);
    await work();
    setBusy(false);
  };
  const write = (send: () => Promise<unknown>) => whileBusy(() => writeTimeClock(send, read));

  const forgotten = day && forgottenRecord(day);
  const current = forgotten ?? day?.records.at(-1) ?? {};
  const change = (edit: (record: clock.TimeClockRecord) => clock.TimeClockRecord) => () =>
    write(() => updateTimeClock({ ...edit(current), orderId: day?.orderId }));

  const submitClockIn = async () => {
    if (!day) return;
    const { latest, orderId } = day;
    if (clock.validateTimeClockAllowed(latest)) await write(() => clockIn(orderId));
    else
      notices.alert(
        `Clock In not allowed as it is active ${latest.orderId ? `for orderId ${latest.orderId}` : 'without an order'}`,
      );
  };

  return {
    today,
    entries: clock.toTimeClockEntries(day?.records ?? [], today),
    total: clock.getWorkedTime(day?.records ?? []).join(':'),
    view: forgotten ? CLOCK_OUT_VIEW : clock.getTimeClockView(current),
    isBusy,
    problem,
    load: () => whileBusy(read),
    submitClockIn,
    submitStartLunch: change((record) => clock.startBreak(record)),
    submitStopLunch: change((record) => clock.stopBreak(record)),
    submitClockOut: change((record) => clock.clockOut(record, workdayEnd)),
  };
}

export type TimeClock = ReturnType<typeof useTimeClock>;
