const HOUR = 14;

/**
 * The app fetches the office's changes by itself only from 9 to 17 o'clock. So the journeys, their browsers and their
 * services run in the time zone where it is early afternoon now.
 */
export function setup(): void {
  // The zones named "Etc/GMT+n" lie n hours behind UTC.
  const behind = new Date().getUTCHours() - HOUR;
  process.env.TZ = `Etc/GMT${behind < 0 ? '' : '+'}${behind}`;
}
