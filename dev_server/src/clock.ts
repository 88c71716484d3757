import { type Clock, Refusal } from './contract.ts';

const two = (value: number) => String(value).padStart(2, '0');

/** A moment as local wall-clock text. */
export const wallClock = (date: Date): string =>
  `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;

/** Starts at the computer's time, or at the given moment, and runs on from there. */
export function createClock(start: string | null = null): Clock {
  let ahead = 0;
  const clock: Clock = {
    now: () => wallClock(new Date(Date.now() + ahead)),
    set(moment) {
      const wanted = moment === null ? Date.now() : new Date(moment.replace(' ', 'T')).getTime();
      if (Number.isNaN(wanted)) throw new Refusal(400, 'A moment is written "YYYY-MM-DD HH:mm:ss"');
      ahead = wanted - Date.now();
    },
  };
  clock.set(start);
  return clock;
}
