import { useState } from 'react';
import { CLOCK_OUT_VIEW } from '@/foundation/constants/appConstants';
import { WORKDAY_END_HR } from '@/foundation/constants/settingKeys';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import { MUST_SYNC_FIRST, TRY_AGAIN } from '@/orders/outcome';
import { isAccepted } from '@/orders/requests/acceptedAnswer';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import * as clock from '@/orders/timeClock/timeClock';
import {
  forgottenRecord,
  getTimeClockRecordsToday,
  type TimeClockDay,
} from '@/orders/timeClock/timeClockDay';
import { addTimeClock, updateTimeClock } from '@/orders/timeClock/timeClockRequests';
import { notices } from '@/platform/notices';
import { useCompanySettings } from '@/store/selectors';

const now = () => dayjs().format(DATETIME_FORMAT);

/** The signed-in user's time on an order today, and the actions that write to it. All of it is the office's. */
export function useTimeClock(order: ShownOrder) {
  const settings = useCompanySettings();
  const [day, setDay] = useState<TimeClockDay>();
  const [isBusy, setBusy] = useState(false);
  /** Why there is nothing to press. */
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
  /** Writes, then reads again: also after a failure, since the office may have taken what it did not confirm. */
  const write = (send: () => Promise<unknown>) =>
    whileBusy(async () => {
      const isTaken = await send().then(
        (answer) => isAccepted(answer, 'edit'),
        () => false,
      );
      if (!isTaken) notices.alert('Something went wrong', 'Please look at the entries, and then try again.');
      await read();
    });

  const forgotten = day && forgottenRecord(day);
  const current = forgotten ?? day?.records.at(-1) ?? {};
  const change = (edit: (record: clock.TimeClockRecord) => clock.TimeClockRecord) => () =>
    write(() => updateTimeClock({ ...edit(current), orderId: day?.orderId }));

  const submitClockIn = async () => {
    if (!day) return;
    const { latest, orderId } = day;
    if (clock.validateTimeClockAllowed(latest))
      await write(async () => addTimeClock({ userId: await getUserIntId(), checkInDate: now(), orderId }));
    else
      notices.alert(
        `Clock In not allowed as it is active ${latest.orderId ? `for orderId ${latest.orderId}` : 'without an order'}`,
      );
  };
  const workdayEnd = Number(settings.find(({ key }) => key === WORKDAY_END_HR)?.value || Number.NaN);

  return {
    entries: clock.toTimeClockEntries(day?.records ?? []),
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
