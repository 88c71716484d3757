/*
 * Derives the status block from the report's numeric status and its publishing stamp, and offers
 * the change that marks a report complete.
 */
import { dayjs } from '@/foundation/format/dates';
import { timeOfStamp } from '../../foundation/timeStamps';
import type { Change } from '../change';
import type { Report } from '../types';

const COMPLETE = 6;

/** What the overview's status block shows. `statusText` is that of the order. */
export function publishStatus({ status, qav_report_published_on }: Report, statusText: string) {
  // Status 5 shows `statusText`, 6 "Complete" and 7 "Published". A missing status becomes NaN,
  // which fails both comparisons and so counts as not done.
  const isDone = Number(status) >= COMPLETE;
  const isComplete = Number(status) === COMPLETE;
  const time = timeOfStamp(qav_report_published_on);
  return {
    status: isComplete ? 'Complete' : isDone ? 'Published' : statusText,
    published: isDone && !Number.isNaN(time) ? `Published ${dayjs(time).format('MM/DD/YYYY hh:mm a')}` : '',
    canComplete: !isDone,
    canResend: isDone,
  };
}

/** A status above "complete" stays. */
export const markComplete =
  (now: string): Change =>
  (report) => ({
    ...report,
    status: Number(report.status) > COMPLETE ? report.status : COMPLETE,
    qav_report_published_on: now,
  });
