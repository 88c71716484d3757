import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { toLocalCalendarEvent } from '@/calendar/localCalendarEvents';
import { fetchEventById, smartInsertEvent } from '@/database/tables/eventTable';
import { insertSync } from '@/database/tables/syncTable';
import { createOrderOffline } from '@/orders/offline/offlineOrder';
import { NO_CONNECTION, SERIES_MUST_SYNC_FIRST } from '@/orders/outcome';
import { newOrderRequest } from '@/orders/requests/orderBody';
import { setNetwork } from '@/platform/network/index.node';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { deleteEventHandler, deleteInspectionHandler, deleteRadon } from './deleteAppointment';

let desk: OrderDesk;
let order = { id: '', orderId: 0 };
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());
beforeEach(async () => {
  [order] = await desk.orders();
  await desk.open(order.id);
});

const REFUSED = { success: false, message: 'Please try again' };
const DELETED = { success: true, message: 'Inspection successfully deleted' };
const deleteOrder = (shown = order) => desk.store().dispatch(deleteInspectionHandler(shown));
const onPhone = async ({ id, orderId } = order) => [
  ...(await desk.rows('SELECT id FROM TOrder WHERE id = ?', id)),
  ...(await desk.rows('SELECT id FROM Event WHERE orderId = ?1 OR radonOrderId = ?1', orderId)),
  ...(await desk.rows('SELECT id FROM OrderFee WHERE orderId = ?', orderId)),
];
const isDeletedAtOffice = async ({ id }: { id: string }, entity = 'order') =>
  (await desk.office(entity, `id=${id}`)).every(({ deleted }) => deleted);

describe('an inspection', () => {
  it('goes from the phone when the office has deleted it, and only then', async () => {
    const before = await onPhone();
    await desk.fault('DELETE', '/order', { fault: 'status', status: 200, body: {} });
    expect(await deleteOrder()).toEqual(REFUSED);
    await desk.fault('DELETE', '/order', { fault: 'lost-answer' });
    expect(await deleteOrder()).toEqual({ ...REFUSED, unanswered: true });
    expect(await onPhone()).toEqual(before);

    await desk.services.control('DELETE', '/requests');
    expect(await Promise.all([deleteOrder(), deleteOrder()])).toEqual([DELETED, DELETED]);
    expect(await desk.sent()).toHaveLength(1);
    expect(await onPhone()).toEqual([]);
    expect(await desk.queue()).toEqual([]);
  });

  it('is deleted on the phone without a connection, and at the office by the next sync', async () => {
    setNetwork(false);
    // the number that a page shows may have changed since
    const shown = { id: order.id, orderId: 1 };
    expect([await deleteOrder(shown), await deleteOrder(shown)]).toEqual([DELETED, DELETED]);
    expect(await onPhone()).toEqual([]);
    expect(await desk.queue()).toMatchObject([
      { process: 'DELETE_ORDER', id: order.id, intId: order.orderId, uploadable: 1, synced: 0 },
    ]);
    setNetwork(true);
    await desk.sync();
    expect(await isDeletedAtOffice(order)).toBe(true);
  });

  it('that the office has never heard of leaves no trace', async () => {
    const request = { ...newOrderRequest(), date: '2030-05-02 09:00:00', duration: 60 };
    const booked = await createOrderOffline({ ...request, scheduledDate: '2030-04-01 08:00:00' });
    expect(await deleteOrder(booked)).toEqual(DELETED);
    await vi.waitUntil(async () => (await desk.queue()).length === 0, 10_000);
    expect(await onPhone(booked)).toEqual([]);
    expect(await desk.sent()).toEqual([]);
  });
});

describe('an event', () => {
  const eventWhere = async (condition: string): Promise<CalendarEvent> => {
    const [row] = await desk.rows(`SELECT id FROM Event WHERE ${condition} ORDER BY startDate DESC`);
    return toLocalCalendarEvent((await fetchEventById(String(row?.id)))[0]!);
  };
  const remove = (event: CalendarEvent, wholeSeries: boolean) =>
    desk.store().dispatch(deleteEventHandler(event, wholeSeries));
  const seriesOf = ({ recurringId = 0 }: CalendarEvent) =>
    desk.rows('SELECT id FROM Event WHERE recurringId = ?', recurringId);
  const success = { success: true, message: 'Event successfully deleted' };

  it.each([true, false])('goes alone or with its series; with a connection: %s', async (online) => {
    const event = await eventWhere('recurringId > 0');
    const all = await seriesOf(event);
    setNetwork(online);
    if (online) {
      await desk.fault('DELETE', '/event', { fault: 'status', status: 200, body: {} });
      expect(await remove(event, true)).toEqual(REFUSED);
      expect(await seriesOf(event)).toEqual(all);
    }
    expect(await remove(event, false)).toEqual(success);
    expect(await seriesOf(event)).toHaveLength(all.length - 1);
    const another = await eventWhere(`recurringId = ${event.recurringId}`);
    expect(await remove(another, true)).toEqual(success);
    expect(await seriesOf(event)).toEqual([]);
    setNetwork(true);
    await desk.sync();
    expect(await seriesOf(event)).toEqual([]);
    expect(await isDeletedAtOffice(another, 'event')).toBe(true);
  });

  it('waits until the office has made its series anew', async () => {
    const series = { recurringId: 9001, isRecurring: 1, orderId: 0, title: 'Daily' };
    const start = (day: string) => ({ startDate: `${day} 12:00:00`, endDate: `${day} 13:00:00` });
    await smartInsertEvent([
      { ...series, ...start('2030-05-07'), id: 'head', intId: 9001 },
      { ...series, ...start('2030-05-08'), id: 'next', intId: 9002 },
    ]);
    const [head, event] = [await eventWhere("id = 'head'"), await eventWhere("id = 'next'")];
    const change = { tableName: 'Event', process: 'EDIT_RECURRENCE_EVENT', uploadable: true, synced: false };
    await insertSync({ ...change, id: head.id, intId: event.recurringId ?? null });
    expect(await remove(event, false)).toEqual({ success: false, message: SERIES_MUST_SYNC_FIRST });
    expect(await desk.sent()).toEqual([]);
    expect(await remove(head, false)).toEqual(success);
  });

  it('of radon goes with a connection only, also when a first answer was lost', async () => {
    const radon = await eventWhere('radonOrderId > 0');
    const remove = () => desk.store().dispatch(deleteRadon(radon));
    setNetwork(false);
    expect(await remove()).toEqual({ success: false, message: NO_CONNECTION });
    setNetwork(true);
    await desk.fault('DELETE', '/radon', { fault: 'lost-answer' });
    expect(await remove()).toMatchObject({ success: false, unanswered: true });
    expect(await remove()).toEqual({ success: true, message: 'Radon event successfully deleted' });
    expect(await fetchEventById(radon.id)).toEqual([]);
    expect(await isDeletedAtOffice(radon, 'event')).toBe(true);
  });
});
