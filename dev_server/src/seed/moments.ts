/** Wall-clock texts "YYYY-MM-DD HH:mm:ss", counted without regard to zones: a day always has 24 hours. */
const asUtc = (moment: string) => new Date(`${moment.slice(0, 10)}T${moment.slice(11) || '00:00:00'}Z`);
const asText = (date: Date) => date.toISOString().slice(0, 19).replace('T', ' ');

export const addMinutes = (moment: string, minutes: number): string =>
  asText(new Date(asUtc(moment).getTime() + minutes * 60_000));

export const addDays = (moment: string, days: number): string => addMinutes(moment, days * 1440);

export const dayOf = (moment: string): string => moment.slice(0, 10);

/** The time "09:30" on the day that is `days` after this one. */
export const at = (day: string, days: number, time: string): string =>
  `${dayOf(addDays(day, days))} ${time}:00`;

/** 0 is Sunday. */
export const weekday = (moment: string): number => asUtc(moment).getUTCDay();

export const isWorkday = (moment: string): boolean => weekday(moment) % 6 !== 0;

/** The day that is `count` workdays later. */
export const afterWorkdays = (day: string, count: number, time: string): string => {
  let moment = at(day, 0, time);
  for (let left = count; left > 0; ) {
    moment = addDays(moment, 1);
    if (isWorkday(moment)) left -= 1;
  }
  return moment;
};
