import { dayjs } from '@/foundation/format/dates';
import { nameOf, type PersonData } from './personValues';

/** Of the first and the last word of the name: MV for Mary Ann de Vries. */
export function initialsOf(person: PersonData): string {
  const [first = '', ...rest] = nameOf(person).trim().split(/\s+/);
  return [first, rest.at(-1) ?? '']
    .map(([letter]) => letter ?? '')
    .join('')
    .toUpperCase();
}

const SUFFIXES: Record<number, string> = {
  1: 'st',
  21: 'st',
  31: 'st',
  2: 'nd',
  22: 'nd',
  3: 'rd',
  23: 'rd',
};

/** "March, 31st"; empty unless both numbers are set. */
export const birthdateOf = ({ birthdayDay: day, birthdayMonth: month }: PersonData): string =>
  day && month && day > 0 && month > 0
    ? `${dayjs(new Date(2000, month - 1, 1)).format('MMMM')}, ${day}${SUFFIXES[day] ?? 'th'}`
    : '';

/** What opens a website. Any other scheme counts as none: a stored text must not start a script or another app. */
export const webAddressOf = (website: string): string =>
  /^https?:\/\//i.test(website.trim()) ? website.trim() : `https://${website.trim()}`;
