/** This service counts in UTC, written "YYYY-MM-DD HH:mm:ss". */
const written = (time: number) => new Date(time).toISOString().slice(0, 19).replace('T', ' ');

/** The stamp of a local wall-clock time. */
export const stampOf = (moment: string): string => written(Date.parse(moment.replace(' ', 'T')));

/** Undefined when the text is no stamp. */
export function addSeconds(stamp: unknown, seconds: number): string | undefined {
  const time = Date.parse(`${String(stamp).replace(' ', 'T')}Z`);
  return Number.isNaN(time) ? undefined : written(time + seconds * 1000);
}
