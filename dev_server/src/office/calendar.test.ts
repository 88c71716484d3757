import { beforeEach, describe, expect, test } from 'vitest';
import type { Record_ } from '../contract.ts';
import { company, type Office, openOffice } from './testOffice.ts';

let office: Office;
const events = (where: Record_ = {}) =>
  office.store
    .list('event', company, where)
    .sort((a, b) => String(a.startDate).localeCompare(String(b.startDate)));
const days = () => events().map(({ startDate }) => String(startDate).slice(5, 10));

beforeEach(() => {
  office = openOffice();
});

describe('a recurring event', () => {
  const make = async (values: Record_ = {}) => {
    const event = await office.send('POST', '/events', {
      ownerId: 11,
      title: 'Team meeting',
      description: '',
      startDate: '2026-05-18 08:00:00',
      endDate: '2026-05-18 09:00:00',
      recurringDate: '2026-06-08',
      createdDate: '2026-05-14 10:00:00',
      isRecurring: 2,
      ...values,
    });
    expect(event).toMatchObject({
      orderId: 0,
      radonOrderId: null,
      recurringDate: expect.stringMatching(/^\d\d\/\d\d\/\d{4}$/),
    });
    await office.send('GET', `/create-calender-recurring-event?eventUUId=${event.id}`);
    return event;
  };

  test('is repeated up to and including its last day', async () => {
    const first = await make();
    expect(days()).toEqual(['05-18', '05-25', '06-01', '06-08']);
    expect(new Set(events().map(({ id }) => id)).size).toBe(4);
    for (const { endDate, startDate, ...event } of events()) {
      expect(event).toMatchObject({
        recurringId: first.intId,
        isRecurring: 2,
        title: 'Team meeting',
        ownerId: 11,
      });
      expect(endDate).toBe(String(startDate).replace('08:00', '09:00'));
    }
  });

  test('that falls on the last day of a month stays at the end of each month', async () => {
    await make({
      isRecurring: 3,
      startDate: '2026-08-31 08:00:00',
      endDate: '2026-08-31 09:00:00',
      recurringDate: '2026-12-31',
    });
    expect(days()).toEqual(['08-31', '09-30', '10-31', '11-30', '12-31']);
  });

  test('can be changed as a whole, from its first event on', async () => {
    const first = await make();
    const third = events()[2];
    const changes =
      'title=Breakfast&startDate=2026-05-19 07:30:00&recurring=1&rid=1&startDate=2026-05-19 07:30:00&endDate=2026-05-19 08:00:00&startTime=07:30:00&endTime=08:00:00&recurringDate=05%2F21%2F2026&ownerId=12';
    const answer = await office.send(
      'GET',
      `/edit-calender-recurring-event?eventUUId=${String(third?.id)}&${changes}`,
    );
    expect(answer).toMatchObject({ status: 'success', id: first.id });
    expect(days()).toEqual(['05-19', '05-20', '05-21']);
    expect(
      events({ recurringId: first.intId, title: 'Breakfast', ownerId: 12, isRecurring: 1 }),
    ).toHaveLength(3);

    await office.send(
      'GET',
      `/edit-calender-recurring-event?eventUUId=${first.id}&title=Once&recurring=0&rid=0`,
    );
    expect(events()).toEqual([
      expect.objectContaining({ id: first.id, title: 'Once', recurringId: 0, isRecurring: 0 }),
    ]);
  });

  test('can be changed and cut one by one: the next event takes the place of the first', async () => {
    const first = await make();
    const [, second] = events();
    await office.send('PUT', `/events/${String(second?.id)}`, {
      startDate: '2026-05-26 10:00:00',
      endDate: '2026-05-26 11:00:00',
      recurringDate: '06/08/2026',
    });
    expect(days()).toEqual(['05-18', '05-26', '06-01', '06-08']);

    await office.send('DELETE', `/event/${first.id}`, { deleteRecurrenceSeries: false });
    expect(events().map(({ recurringId }) => recurringId)).toEqual([
      second?.intId,
      second?.intId,
      second?.intId,
    ]);
    await office.send('DELETE', `/event/${String(events()[2]?.id)}`, { deleteRecurrenceSeries: true });
    expect(events()).toEqual([]);
    expect(await office.send('DELETE', `/event/${first.id}`)).toHaveProperty('message');
    expect(await office.send('PUT', `/events/${first.id}`, { title: 'Gone' })).toEqual({});
  });
});

describe('appointments of an order', () => {
  const book = async () =>
    office.send('POST', '/order', {
      date: '2026-05-20 09:00:00',
      duration: 120,
      scheduledDate: '2026-05-14 10:00:00',
    });

  test('moving the inspection in the calendar moves the order', async () => {
    const order = await book();
    const [event] = events();
    await office.send('PUT', `/event/${String(event?.id)}`, {
      title: 'No title',
      startDate: '2026-05-22 10:00:00',
      endDate: '2026-05-22 13:00:00',
      ownerId: 12,
    });
    expect(events()).toEqual([
      { ...event, startDate: '2026-05-22 10:00:00', endDate: '2026-05-22 13:00:00', ownerId: 12 },
    ]);
    expect(office.one('order', { id: order.id })).toMatchObject({
      date: '2026-05-22 10:00:00',
      duration: 180,
      inspector1: 12,
    });
  });

  test('radon and ancillary appointments are told apart by their fields', async () => {
    const { orderId, id } = await book();
    const radon = {
      orderId,
      date: '2026-05-18 00:00:00',
      startDate: '2026-05-18 09:00:00',
      endDate: '2026-05-18 09:30:00',
      userId: office.one('user', { email: 'anna@example.com' }).id ?? null,
      contactType: 4,
      contactOtherName: 'Ray Moss',
      radonEquipmentId: 2,
    };
    expect(await office.send('POST', '/radon', radon)).toHaveProperty('errors');
    const made = await office.send('POST', '/radon', { ...radon, radonAppointmentTypeId: 1 });
    const event = office.one('event', { intId: made.calendarEventId });
    expect(event).toMatchObject({
      orderId: 0,
      radonOrderId: orderId,
      title: 'Radon Drop Before The Inspection',
    });
    const sewer = await office.send(
      'GET',
      `/create-ancillary-service?userId=12&startDate=05/20/2026&startTime=660&appointmentType=Other&otherAppointmentType=Chimney&orderId=${orderId}`,
    );
    expect(office.one('event', { id: sewer.id })).toMatchObject({
      orderId,
      radonOrderId: null,
      title: 'Chimney',
      startDate: '2026-05-20 11:00:00',
    });
    expect(await office.send('GET', `/order/${id}/events`)).toHaveLength(3);

    const moved = await office.send('PUT', `/events/${String(event.id)}`, {
      startDate: '2026-05-19 09:00:00',
      endDate: '2026-05-19 09:30:00',
      contactType: 1,
    });
    expect(moved).toMatchObject({ intId: made.calendarEventId, radonOrder: { id, orderId } });
    expect(office.one('radon', { id: made.id })).toMatchObject({
      contactType: 1,
      date: '2026-05-19 09:00:00',
    });
    await office.send('DELETE', `/radon/${made.id}`);
    expect(events()).toHaveLength(2);
  });
});
