import { WORKDAY_END_HR } from '@/foundation/constants/settingKeys';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import { isAccepted } from '@/orders/requests/acceptedAnswer';
import { addTimeClock } from '@/orders/timeClock/timeClockRequests';
import { notices } from '@/platform/notices';
import { useCompanySettings } from '@/store/selectors';

/**
 * Sends a change and alerts the user if it fails. The caller reads the entries again in any case: the office may have
 * stored a change that it did not confirm.
 */
export async function writeTimeClock(send: () => Promise<unknown>): Promise<void> {
  const isTaken = await send().then(
    (answer) => isAccepted(answer, 'edit'),
    () => false,
  );
  if (!isTaken) notices.alert('Something went wrong', 'Please look at the entries, and then try again.');
}

export const clockIn = async (orderId?: number) =>
  addTimeClock({ userId: await getUserIntId(), checkInDate: dayjs().format(DATETIME_FORMAT), orderId });

/** The hour at which the company's workday ends; NaN if it is not set. */
export const useWorkdayEnd = (): number =>
  Number(useCompanySettings().find(({ key }) => key === WORKDAY_END_HR)?.value || Number.NaN);
