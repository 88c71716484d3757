import { WORKDAY_END_HR } from '@/foundation/constants/settingKeys';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import { isAccepted } from '@/orders/requests/acceptedAnswer';
import { addTimeClock } from '@/orders/timeClock/timeClockRequests';
import { notices } from '@/platform/notices';
import { useCompanySettings } from '@/store/selectors';

/** The next button takes the place of the one that was pressed, so a second quick tap would press it. */
const TAPS_APART_MS = 500;

/**
 * Sends a change and alerts the user if it fails. The entries are read again in any case: the office may have stored a
 * change that it did not confirm. No button may show before it ends.
 */
export async function writeTimeClock(send: () => Promise<unknown>, readAgain: () => unknown): Promise<void> {
  const isTaken = await send().then(
    (answer) => isAccepted(answer, 'id'),
    () => false,
  );
  if (!isTaken) notices.alert('Something went wrong', 'Please look at the entries, and then try again.');
  await Promise.all([readAgain(), new Promise((resolve) => setTimeout(resolve, TAPS_APART_MS))]);
}

export const clockIn = async (orderId?: number) =>
  addTimeClock({ userId: await getUserIntId(), checkInDate: dayjs().format(DATETIME_FORMAT), orderId });

/** The hour at which the company's workday ends; NaN if it is not set. */
export const useWorkdayEnd = (): number =>
  Number(useCompanySettings().find(({ key }) => key === WORKDAY_END_HR)?.value || Number.NaN);
