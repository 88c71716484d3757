import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { getFeedbackSuppressionDuration } from '@/foundation/office/remoteConfig';
import { getObjectData, setObjectData } from '@/foundation/storage/keyValueStorage';
import { findCompanyKey } from '@/foundation/storage/sessionGetters';
import * as keys from '@/foundation/storage/storageKeys';
import { jobQueue } from '@/platform/jobQueue';

/** Usage statistics of one day. A field is absent until it is first counted. */
interface DayOfUse {
  /** Seconds in the app, a running sum. */
  avgTime?: number;
  orderCreated?: number;
  orderEdited?: number;
  orderViews?: number;
}

export interface AppStatistics {
  /** By day, "YYYY-MM-DD". */
  lastUsed: Record<string, DayOfUse>;
  /** When the user last answered whether they enjoy the app. */
  prompted: { isPrompted?: boolean; date?: string };
}

interface StatisticsDocument {
  appStatistics: AppStatistics;
}

const KEPT_DAYS = 10;

const sumOf = (days: DayOfUse[], field: keyof DayOfUse) =>
  days.reduce((sum, day) => sum + (Number(day[field]) || 0), 0);

/** With four or more recorded days the time spent in the app decides; with fewer, the order counts. */
function isUsedEnough(lastUsed: AppStatistics['lastUsed']): boolean {
  const days = Object.values(lastUsed);
  if (days.length > 3) return sumOf(days, 'avgTime') / 60 >= days.length * 1.5;
  return sumOf(days, 'orderCreated') > 1 || sumOf(days, 'orderEdited') > 2 || sumOf(days, 'orderViews') > 10;
}

/** Whether an inspector may be asked again how they like the app. */
export const isReviewDue = (
  { lastUsed, prompted }: AppStatistics,
  pauseInDays: number,
  today: Moment,
): boolean =>
  isUsedEnough(lastUsed) &&
  (!prompted.date || dayjs(prompted.date).add(pauseInDays, 'day').isBefore(today, 'day'));

async function readDocument(): Promise<StatisticsDocument> {
  const stored = await getObjectData<StatisticsDocument>(keys.APP_FEEDBACK_ASYNC_STORAGE_NAME);
  return { ...stored, appStatistics: { lastUsed: {}, prompted: {}, ...stored?.appStatistics } };
}

// Callers don't await each other, and of two concurrent updates one would be lost.
const inOrder = jobQueue();

const change = (edit: (statistics: AppStatistics) => AppStatistics): Promise<void> =>
  inOrder(async () => {
    const document = await readDocument();
    setObjectData(keys.APP_FEEDBACK_ASYNC_STORAGE_NAME, {
      ...document,
      appStatistics: edit(document.appStatistics),
    });
  });

const add = (field: keyof DayOfUse, amount: number) =>
  change((statistics) => {
    const today = dayjs().format(DATE_FORMAT);
    const day = statistics.lastUsed[today];
    const sum = (Number(day?.[field]) || 0) + amount;
    return { ...statistics, lastUsed: { ...statistics.lastUsed, [today]: { ...day, [field]: sum } } };
  });

export const appFeedbackOrderCreated = () => add('orderCreated', 1);
export const appFeedbackOrderEdited = () => add('orderEdited', 1);
export const appFeedbackOrderViewed = () => add('orderViews', 1);

/** Adds the seconds between the stored start and end of the app's last time in the foreground. */
export async function appFeedbackStoreTime(): Promise<void> {
  const [start, end] = await Promise.all([
    getObjectData<string>(keys.APP_FEEDBACK_START_APP_TIME),
    getObjectData<string>(keys.APP_FEEDBACK_END_APP_TIME),
  ]);
  if (start && end) await add('avgTime', dayjs(end).diff(dayjs(start), 'second'));
}

/** Records the answer to the review prompt. A yes resets the usage statistics. */
export const appFeedbackDisplayedReview = (isPrompted = false) =>
  change(({ lastUsed }) => ({
    lastUsed: isPrompted ? {} : lastUsed,
    prompted: { isPrompted, date: dayjs().format(DATE_FORMAT) },
  }));

/** Drops the statistics that are older than `KEPT_DAYS`. */
export const appFeedbackRemoveExtraData = () =>
  change((statistics) => {
    const oldest = dayjs().subtract(KEPT_DAYS, 'day');
    const kept = Object.entries(statistics.lastUsed).filter(([day]) => dayjs(day).isAfter(oldest));
    return { ...statistics, lastUsed: Object.fromEntries(kept) };
  });

/** Whether the app may now ask the user how they like it. */
export async function appFeedbackDisplayReview(): Promise<boolean> {
  const [{ appStatistics }, isInspector, companyKey = ''] = await Promise.all([
    inOrder(readDocument),
    getObjectData<boolean>(keys.USER_IS_INSPECTOR),
    findCompanyKey(),
  ]);
  const pause = Number(getFeedbackSuppressionDuration(companyKey));
  return Boolean(isInspector) && isReviewDue(appStatistics, pause, dayjs());
}
