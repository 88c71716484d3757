import { expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { mapUnscheduledInspectionToCalendarEvent, toCalendarEvent } from './calendarEventMappers';
import { type CalendarEvent, getCalendarEventType, getRecurringName } from './calendarEventModel';
import { fetchOrder, getPinColor, toMapEvent } from './mapEvent';
import { getKnownRadonTypeIds, getRadonDropOffTypeIds } from './radon/radonAppointmentTypes';

it.each<[Parameters<typeof getCalendarEventType>[0], string]>([
  [{ orderId: 5, title: '' }, 'SCHEDULED_INSPECTION'],
  [{ orderId: 5, title: null, inactive: true }, 'UNSCHEDULED_INSPECTION'],
  [{ orderId: 5, title: 'Sewer', radonOrderId: 9 }, 'RADON'],
  [{ orderId: 5, title: 'Sewer' }, 'ANCILLARY_SERVICE'],
  [{ orderId: 0, radonOrderId: 9, radonOrder: null }, 'RADON'],
  [{ orderId: 0, radonOrderId: 9, radonOrder: [] }, 'EVENT'],
  [{ orderId: -1, title: '' }, 'EVENT'],
])('%j is a %s', (event, type) => {
  expect(getCalendarEventType(event)).toBe(type);
});

const address = { addressLine1: '1 Oak St', city: 'Austin', zip: '78701', latitude: 30, longitude: -97 };

it('reads an event of the office', () => {
  const scheduled = toCalendarEvent({
    ...{
      id: 'e',
      intId: 3,
      orderId: 5,
      title: '',
      isRecurring: 2,
      recurringDate: '03/15/2026',
      note: 'kept',
    },
    order: { id: 'o', ...address, scheduledDate: null, date: '2026-05-14 09:00:00', duration: 90 },
    startDate: '2026-05-14 09:00:00',
  });
  expect(scheduled).toMatchObject({ inactive: false, address: '1 Oak St, Austin 78701', note: 'kept' });
  expect(scheduled?.recurringDate?.format('YYYY-MM-DD')).toBe('2026-03-15');
  expect(scheduled?.order?.duration).toBe(90);

  const radon = toCalendarEvent({ id: 'r', orderId: 0, radonOrderId: 9, radonOrder: address });
  expect(radon).toMatchObject({ type: 'RADON', inactive: true, address: '1 Oak St, Austin 78701' });
  const withoutAddress = toCalendarEvent({
    id: 'a',
    orderId: 5,
    order: { id: 'o' },
    radonOrderId: 9,
    radonOrder: address,
  });
  expect(withoutAddress?.address).toBeUndefined();
});

it('shows an unscheduled order on its day, as long as it will last', () => {
  const row = { id: 'o', orderId: 5, ...address, date: '2024-05-01 09:00:00', duration: 90 };
  const event = mapUnscheduledInspectionToCalendarEvent(row);
  expect(event).toMatchObject({ id: 'o', type: 'UNSCHEDULED_INSPECTION', inactive: true });
  expect(event.endDate?.format('HH:mm')).toBe('10:30');
});

it('names and colours the pins of the map', () => {
  const event = (fields: Partial<CalendarEvent>): CalendarEvent => ({ id: 'e', type: 'EVENT', ...fields });
  const summaries: [Partial<CalendarEvent>, string][] = [
    [{ address: '1 Oak St', orderId: 1001 }, '1 Oak St'],
    [{ orderId: 1001, title: 'Sewer' }, 'ORDER ID: 1001'],
    [{ orderId: 0, radonOrderId: 9 }, 'RADON ORDER ID: 9'],
    [{ title: 'Team', intId: 42 }, 'Team'],
    [{ orderId: 0, title: '', intId: 42 }, 'EVENT ID: 42'],
    [{}, ''],
  ];
  for (const [fields, summary] of summaries)
    expect(toMapEvent(event(fields), address, 1, 'blue').summary).toBe(summary);

  const startDate = dayjs('2026-05-14 09:00');
  const pin = toMapEvent(event({ startDate, endDate: startDate.add(90, 'minute') }), {}, 2, 'green');
  expect(pin).toMatchObject({ time: '9:00 am - 10:30 am', lat: 0, long: 0, pinSequence: 2, address: '' });

  const order = { id: 'o' };
  const radonOrder = { id: 'r' };
  const cases: [Partial<CalendarEvent>, string, object | undefined][] = [
    [{ orderId: 5, order, radonOrder }, 'blue', order],
    [{ radonOrder }, 'green', radonOrder],
    [{}, 'yellow', undefined],
  ];
  for (const [fields, color, at] of cases)
    expect([getPinColor(event(fields)), fetchOrder(event(fields))]).toEqual([color, at]);
});

it('knows the kinds of radon appointments and of recurrences', () => {
  const types = [
    { name: 'Radon Pickup @ The Inspection', typeId: 7 },
    { name: 'Radon Drop Before The Inspection', typeId: 3 },
    { name: 'Radon Drop @ The Inspection', typeId: 0 },
  ];
  expect([getKnownRadonTypeIds(types), getRadonDropOffTypeIds(types)]).toEqual([[7, 3], [3]]);
  expect(getKnownRadonTypeIds(undefined)).toEqual([]);
  expect([3, 0, undefined, 7].map(getRecurringName)).toEqual([
    'Monthly',
    'Non-Recurring',
    'Non-Recurring',
    '',
  ]);
});
