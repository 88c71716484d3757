import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { db, type Tx } from '@/database/db';
import { fetchEventById, smartInsertEvent } from '@/database/tables/eventTable';
import { dayjs } from '@/foundation/format/dates';
import { copyOffice } from '../../tests/support/phoneCopy';
import { signIn, startServices, type TestServices } from '../../tests/support/services';
import { fetchEventData } from './calendarEntries';
import type { CalendarEvent } from './calendarEventModel';
import { getEventDetailById } from './events/eventRequests';
import { getMarkedDatesObject } from './getMarkedDatesObject';
import { getLocalCalendarEvents, toLocalCalendarEvent } from './localCalendarEvents';

const day = (text: string) => dayjs(text);
const FIRST = day('2026-05-04');
const LAST = day('2026-05-24');

let services: TestServices;
beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
});
beforeEach(copyOffice);
afterAll(() => services.close());

const numberOf = (email: string) =>
  Number(services.store.find('user', 'harborview', { email: `${email}@example.com` })?.intId);

it('gives the entries that the office would, with their whole orders', async () => {
  const events = await getLocalCalendarEvents(FIRST, LAST);
  const atOffice = services.store
    .list('event', 'harborview')
    .filter(({ startDate }) => String(startDate) >= '2026-05-04' && String(startDate) < '2026-05-25');
  expect(events.map(({ id }) => id).sort()).toEqual(atOffice.map(({ id }) => id).sort());
  expect(new Set(events.map(({ type }) => type)).size).toBe(4);

  const told = ({ startDate, endDate, recurringDate, ...event }: CalendarEvent) => ({
    times: [startDate, endDate, recurringDate].map((moment) => moment?.format()),
    ...Object.fromEntries(
      ['id', 'intId', 'type', 'title', 'description', 'ownerId', 'orderId', 'radonOrderId', 'isRecurring']
        .concat(['recurringId', 'radonAppointmentTypeId', 'radonEquipmentId'])
        .map((name) => [name, event[name as keyof typeof event] || undefined]),
    ),
  });
  for (const event of events.slice(0, 40))
    expect([told(event)]).toEqual((await getEventDetailById(event.intId ?? 0)).map(told));

  const inspection = events.find(({ type }) => type === 'SCHEDULED_INSPECTION');
  expect(inspection?.order).toMatchObject({ orderId: inspection?.orderId, isCancelled: false });
  expect(inspection?.address).toMatch(/, (Texas|Colorado) \d{5}$/);
  expect(inspection?.calendarBackgroundColor).toMatch(/^[\dA-F]{6}$/i);
  expect(inspection?.inactive).toBeUndefined();
});

it('leaves out only the inspections that others make: not what a user does on their orders', async () => {
  const anna = numberOf('anna');
  const [own] = await getLocalCalendarEvents(FIRST, LAST, anna);
  const others = services.store
    .list('order', 'harborview')
    .find((order) => !Array.from({ length: 10 }, (_, i) => order[`inspector${i + 1}`]).includes(anna));
  const event = { ownerId: anna, startDate: '2030-01-02 23:59:59', endDate: '2030-01-03 01:00:00' };
  await smartInsertEvent([
    { ...event, id: 'inspected', intId: 900001, orderId: own?.orderId },
    { ...event, id: 'radon', intId: 900002, orderId: 0, radonOrderId: others?.orderId },
    { ...event, id: 'sewer', intId: 900007, orderId: others?.orderId, title: 'Sewer Scope' },
    { ...event, id: 'not inspected', intId: 900003, orderId: others?.orderId },
    { ...event, id: 'no order', intId: 900004, orderId: 0 },
    { ...event, id: 'not owned', intId: 900005, orderId: own?.orderId, ownerId: numberOf('ben') },
  ]);
  const idsOf = async (user?: number) =>
    (await getLocalCalendarEvents(day('2030-01-02'), day('2030-01-02'), user)).map(({ id }) => id);
  expect(await idsOf(anna)).toEqual(['inspected', 'radon', 'sewer', 'no order']);
  expect(await idsOf()).toEqual(['inspected', 'radon', 'sewer', 'not inspected', 'no order', 'not owned']);
  await db.run('UPDATE TOrder SET inspector1 = NULL, inspector2 = NULL');
  expect(await idsOf(anna)).toEqual(['inspected', 'radon', 'sewer', 'not inspected', 'no order']);
});

it('an inspection stands once in the calendar of its second inspector, who may lack its event', async () => {
  const [first, second] = [numberOf('anna'), numberOf('owner')];
  await db.run(
    `UPDATE TOrder SET date = '2030-01-02 09:00:00', duration = 90, inspector1 = ?, inspector2 = ? WHERE orderId = 1003`,
    [first, second],
  );
  await db.run('DELETE FROM Event WHERE orderId = 1003');
  const date = day('2030-01-02');
  const inspection = { type: 'SCHEDULED_INSPECTION', orderId: 1003, order: { orderId: 1003 } };
  const entries = () => fetchEventData(date, date, false);
  expect(await entries()).toMatchObject([inspection]);
  expect((await entries())[0]?.endDate?.format('HH:mm')).toBe('10:30');
  expect(await getMarkedDatesObject(date, date.add(1, 'day'), false)).toEqual(['2030-01-02']);

  const event = { orderId: 1003, startDate: '2030-01-02 09:00:00', endDate: '2030-01-02 10:30:00' };
  await smartInsertEvent([{ ...event, id: 'first', intId: 900001, ownerId: first }]);
  expect(await entries()).toMatchObject([inspection]);
  await smartInsertEvent([{ ...event, id: 'second', intId: 900002, ownerId: second }]);
  expect(await entries()).toMatchObject([{ ...inspection, id: 'second' }]);
  await db.run('DELETE FROM Event WHERE orderId = 1003');
  await db.run('UPDATE TOrder SET isCancelled = 1 WHERE orderId = 1003');
  expect(await entries()).toEqual([]);
});

it('shows an event faded when its order is not on the phone', async () => {
  const event = { startDate: '2030-01-02 09:00:00', endDate: '2030-01-02 10:00:00' };
  await smartInsertEvent([
    { ...event, id: 'lost', intId: 900001, orderId: 123456 },
    { ...event, id: 'meeting', intId: 900002, orderId: 0, title: 'Team', recurringDate: '03/15/2030' },
  ]);
  const read = async (id: string) => toLocalCalendarEvent((await fetchEventById(id))[0]!);
  expect(await read('lost')).toMatchObject({ type: 'SCHEDULED_INSPECTION', inactive: true, orderId: 123456 });
  const meeting = await read('meeting');
  expect(meeting).toMatchObject({ type: 'EVENT', title: 'Team' });
  expect(meeting.inactive).toBeUndefined();
  expect(meeting.recurringDate?.format('YYYY-MM-DD')).toBe('2030-03-15');
});

it('reads each table a few times, however full three weeks are', async () => {
  await db.run(
    `WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < 1500)
     INSERT INTO Event (id, intId, orderId, ownerId, startDate, endDate)
     SELECT 'many' || n, 800000 + n, 1001 + n % 250, 11,
       datetime('2031-01-01', (n % 21) || ' days'), datetime('2031-01-01', (n % 21) || ' days', '1 hour') FROM numbers`,
  );
  const reads: Record<string, number> = {};
  const counting = (tx: Tx): Tx => ({
    run(sql, args) {
      for (const [, table = ''] of sql.matchAll(/(?:FROM|JOIN) (\w+)(?![\w(])/g))
        reads[table] = (reads[table] ?? 0) + 1;
      return tx.run(sql, args);
    },
  });
  const { readOnlyTransaction, run } = db;
  vi.spyOn(db, 'readOnlyTransaction').mockImplementation((work) =>
    readOnlyTransaction((tx) => work(counting(tx))),
  );
  vi.spyOn(db, 'run').mockImplementation((sql, args) => counting({ run }).run(sql, args));
  expect(await getLocalCalendarEvents(day('2031-01-01'), day('2031-01-21'))).toHaveLength(1500);
  expect(reads).toMatchObject({ Event: 1, Client: 1, OrderFee: 1 });
  expect(Math.max(...Object.values(reads))).toBeLessThanOrEqual(5);
});
