import { expect, it } from 'vitest';
import { menuFlags } from './menuFlags';

const all = { mayEdit: true, mayDelete: true };
const none = { mayEdit: false, mayDelete: false };
const flags = (showEditOption: boolean, showDeleteOption: boolean, isScheduled: boolean) => ({
  showEditOption,
  showDeleteOption,
  isScheduled,
});

it.each([
  ['InspectionDetails', {}, { mayEdit: false, mayDelete: true }, flags(false, true, false)],
  ['NewInspectionDetails', { isScheduled: true }, all, flags(true, true, true)],
  ['InspectionDetails', { isScheduled: true }, none, undefined],
  ['RadonDetails', { isFuture: true, isKnownRadon: true }, all, flags(true, true, true)],
  ['RadonDetails', { isFuture: true, isKnownRadon: false }, all, undefined],
  ['NewRadonDetails', { isFuture: false, isKnownRadon: true }, all, undefined],
  ['NewRadonDetails', { isFuture: true, isKnownRadon: true }, none, undefined],
  ['CalendarEventDetail', { isFuture: true }, none, flags(true, true, true)],
  ['NewCalendarEventDetail', { isFuture: false }, all, undefined],
  ['AncillaryServiceDetail', { isFuture: true }, all, undefined],
])('%s, %o, for a user with %o', (screen, appointment, rights, expected) => {
  expect(menuFlags(screen, appointment, rights)).toEqual(expected);
});
