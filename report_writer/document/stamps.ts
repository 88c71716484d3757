import { GetUTCTime, timeOfStamp } from '../foundation/timeStamps';

/** For `created_at` and `updated_at` of a new node. */
export const stampNow = (): string => GetUTCTime();

/** `stamp` itself when it can't be read. */
export function addSeconds(stamp: string, seconds: number): string {
  const time = timeOfStamp(stamp);
  return Number.isNaN(time) ? stamp : GetUTCTime(time + seconds * 1000);
}

/** Now, but always later than the old stamp: the phone's clock may be behind, and two edits can fall in one second. */
export function nextStamp(old: string | undefined, now: string, seconds = 1): string {
  const least = typeof old === 'string' ? addSeconds(old, seconds) : '';
  return least > now ? least : now;
}
