/*
 * Runs the event requests against a test office service and compares their answers with what its
 * store then holds. One service, started with a fixed time and signed in to before the first test,
 * serves all tests, so a deletion in one stays visible to those after it. The middle test checks
 * only the text of the requests sent.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { isAccepted } from '@/orders/requests/acceptedAnswer';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import * as requests from './eventRequests';

let services: TestServices;
beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
});
afterAll(() => services.close());

const events = (where = {}) => services.store.list('event', 'harborview', where);

it('changes and deletes an event, and a series', async () => {
  const meeting = events().find(
    ({ isRecurring, orderId, radonOrderId }) => !isRecurring && !orderId && !radonOrderId,
  );
  const eventId = String(meeting?.id);
  const edited = await requests.processEditOtherEvent({ eventId, title: 'Lunch & tea' });
  expect(isAccepted(edited, 'id')).toBe(true);
  expect(await requests.getEventDetail(eventId)).toMatchObject({ title: 'Lunch & tea', type: 'EVENT' });
  // Replaces a single fetch: this JSON has no `id`, so the read gives undefined instead of an
  // event. The deletion below reaches the service again.
  vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(Response.json({ message: 'Welcome' }));
  expect(await requests.getEventDetail(eventId), "a gateway's answer").toBeUndefined();
  expect(isAccepted(await requests.deleteEvent(eventId, false), 'message')).toBe(true);
  expect(events({ id: eventId })).toEqual([]);

  const weekly = events({ isRecurring: 2 })[0];
  // A function, so that the store is read anew after the deletion.
  const series = () => events({ recurringId: weekly?.recurringId ?? null });
  const changed = await requests.processEditRecurringEvent({
    eventId: String(weekly?.id),
    title: '100% ready? A&B',
    startDate: String(weekly?.startDate),
    endDate: String(weekly?.endDate),
    recurringDate: String(weekly?.recurringDate),
    isRecurring: 2,
  });
  expect(isAccepted(changed, 'success')).toBe(true);
  // Read by the id in the answer, not by that of `weekly`; the `isRecurring` sent comes back as
  // `recurringType`.
  const first = await requests.getEventDetail(String(changed.id));
  expect(first).toMatchObject({ title: '100% ready? A&B', recurringType: 2 });
  expect(await requests.getEventDetailById(first?.intId ?? 0)).toMatchObject([{ id: first?.id }]);
  expect(isAccepted(await requests.deleteEvent(String(first?.id), true), 'message')).toBe(true);
  expect(series()).toEqual([]);
});

it('asks for a changed series in the words of the office', async () => {
  // Empties the request log, since the comparison below is with the whole list.
  await services.control('DELETE', '/requests');
  const event = { eventId: 'E1', title: 'Team meeting', startDate: '2024-05-02 09:00:00', ownerId: 7 };
  await requests.processEditRecurringEvent({ ...event, isRecurring: 2 });
  await requests.processEditRecurringEvent({ eventId: 'E1', isRecurring: 0 });
  // An `isRecurring` of 2 gives recurring=1 and rid=2, while 0 still sends both as 0. Other unset
  // fields are left out, and `startDate` stands on both sides of the pair.
  expect(await services.requests()).toEqual([
    'GET /edit-calender-recurring-event?eventUUId=E1&title=Team meeting&startDate=2024-05-02 09:00:00&recurring=1&rid=2&startDate=2024-05-02 09:00:00&ownerId=7',
    'GET /edit-calender-recurring-event?eventUUId=E1&recurring=0&rid=0',
  ]);
});

it('reads a radon appointment, what is arranged for it, and its counterpart', async () => {
  const radon = events().find(({ radonAppointmentTypeId }) => radonAppointmentTypeId === 1);
  const event = await requests.getRadonDetailWithAddress(String(radon?.id));
  expect(event).toMatchObject({ type: 'RADON', radonOrder: { city: expect.any(String) } });
  expect(event?.address).toContain(event?.radonOrder?.addressLine1);
  const [arranged] = await requests.getRadonDetail(event?.intId ?? 0);
  expect(arranged?.calendarEventId).toBe(event?.intId);
  // Leaves out the appointment itself and its type 1, so exactly one counterpart must remain.
  const others = await requests.getOtherRadonDetail(event?.radonOrderId ?? 0, event?.intId ?? 0, 1);
  expect(others).toMatchObject([{ radonOrderId: event?.radonOrderId }]);
  expect(await requests.deleteRadonDetails(arranged?.id ?? 0)).toHaveProperty('message');
});
