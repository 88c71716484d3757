import { addMinutes } from '../seed/moments.ts';

const two = (value: string | number) => String(value).padStart(2, '0');

/** "14:30", "14:30:00" or "2:30 PM" as "14:30:00". */
function readTime(value: unknown): string | null {
  const match = /^\s*(\d{1,2}):(\d\d)(?::(\d\d))?(?:\.\d+)?Z?\s*([ap]m)?\s*$/i.exec(String(value ?? ''));
  if (!match) return null;
  const [, hour = '', minute = '', second = '00', half = ''] = match;
  const hours = half ? (Number(hour) % 12) + (half.toLowerCase() === 'pm' ? 12 : 0) : Number(hour);
  return hours < 24 && Number(minute) < 60 && Number(second) < 60
    ? `${two(hours)}:${minute}:${second}`
    : null;
}

/** "YYYY-MM-DD" or "MM/DD/YYYY", with or without a time, as "YYYY-MM-DD HH:mm:ss"; null when it is neither. */
export function readMoment(value: unknown, time: unknown = ''): string | null {
  const text = String(value ?? '').trim();
  const iso = /^(\d{4})-(\d\d?)-(\d\d?)(?:[T ]+(.*))?$/.exec(text);
  const american = /^(\d\d?)\/(\d\d?)\/(\d{4})(?:\s+(.*))?$/.exec(text);
  const [, year, month, day, clock] =
    iso ?? (american && [text, american[3], american[1], american[2], american[4]]) ?? [];
  if (!year || !month || !day) return null;
  const moment = `${year}-${two(month)}-${two(day)} ${readTime(clock) ?? readTime(time) ?? '00:00:00'}`;
  return Number.isNaN(Date.parse(`${moment.replace(' ', 'T')}Z`)) ? null : moment;
}

export const minutesBetween = (from: string, to: string): number =>
  (Date.parse(`${to.replace(' ', 'T')}Z`) - Date.parse(`${from.replace(' ', 'T')}Z`)) / 60_000;

/** The same day so many months later, or the last day of a shorter month. */
export function addMonths(moment: string, months: number): string {
  const all = Number(moment.slice(0, 4)) * 12 + Number(moment.slice(5, 7)) - 1 + months;
  const [year, month] = [Math.floor(all / 12), all % 12];
  const last = new Date(Date.UTC(year, month + 1, 0)).getUTCDate();
  return `${year}-${two(month + 1)}-${two(Math.min(Number(moment.slice(8, 10)), last))}${moment.slice(10)}`;
}

export const endOf = (start: string, minutes: unknown): string => addMinutes(start, Number(minutes) || 0);

/** "05/14/2024" and "09:00 AM", as lists of free times are written. */
export const americanDay = (moment: string): string =>
  `${moment.slice(5, 7)}/${moment.slice(8, 10)}/${moment.slice(0, 4)}`;

export function americanTime(moment: string): string {
  const hour = Number(moment.slice(11, 13));
  return `${two(hour % 12 || 12)}:${moment.slice(14, 16)} ${hour < 12 ? 'AM' : 'PM'}`;
}
