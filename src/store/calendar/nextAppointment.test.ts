import { afterEach, beforeEach, expect, it } from 'vitest';
import { toLastEventModel, toNextEventModel } from '@/calendar/appointmentModels';
import { dayjs } from '@/foundation/format/dates';
import { setNetwork } from '@/platform/network/index.node';
import { createStore } from '@/store/createStore';
import { quiet } from '../../../tests/support/phone';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { fetchHomeData, fetchNextAppointment } from './nextAppointment';

let services: TestServices;
beforeEach(async () => {
  quiet();
  services = await startServices({ now: '2024-05-15 10:00:00' });
  await signIn();
  setNetwork(true);
});
afterEach(async () => {
  setNetwork(null);
  await services.close();
});

it("fills the store with the user's next appointment of an order, and keeps it when a request fails", async () => {
  const { dispatch, getState } = createStore();
  const [owner] = await services.control<{ id: string }[]>('GET', '/records/user?email=owner@example.com');
  const book = (date: string, inspector1Id?: string) =>
    services.control<{ id: string }>('POST', '/act', {
      ...{ as: 'owner@example.com', service: 'office', method: 'POST', path: '/order' },
      body: { date, scheduledDate: date, duration: 60, addressLine1: `${date} Street`, inspector1Id },
    });
  await book('2099-03-02 09:00:00', owner?.id);
  await book('2099-03-01 09:00:00', owner?.id);
  const load = (from: string) =>
    new Promise<void>((resolve) => void dispatch(fetchNextAppointment(dayjs(from), resolve)));

  await load('2099-01-01 00:00:00');
  const { nextAppointment } = getState();
  expect(nextAppointment).toMatchObject({
    type: 'SCHEDULED_INSPECTION',
    address: '2099-03-01 09:00:00 Street',
    isFuture: true,
  });
  expect(nextAppointment.endTime?.diff(nextAppointment.startTime, 'minute')).toBe(60);

  for (const fault of [{ status: 500 }, { status: 200, body: { message: 'Welcome' } }]) {
    await services.control('POST', '/faults', { match: { path: '/event' }, fault: 'status', ...fault });
    await load('2099-01-01 00:00:00');
    expect(getState().nextAppointment).toBe(nextAppointment);
  }
  await load('2100-01-01 00:00:00');
  expect(getState().nextAppointment.id).toBeUndefined();

  await services.control('POST', '/faults', { match: { path: '/event' }, fault: 'slow', ms: 300 });
  const older = load('2099-01-01 00:00:00');
  await load('2100-01-01 00:00:00');
  await older;
  expect(getState().nextAppointment.id, 'the answer to an older request').toBeUndefined();

  await fetchHomeData(dispatch);
  expect(getState().nextAppointment.id, 'it does not wait for the answer').toBeUndefined();
});

it('reads a last appointment, whose kind decides whether the app can change it', () => {
  const types = [{ typeId: 3, name: 'Radon Drop Before The Inspection' }];
  const visit = { id: 'e', radonOrderId: 9, startDate: '2024-05-01 09:00:00', isRecurring: 0 };
  const read = (radonAppointmentTypeId: number) =>
    toLastEventModel({ ...visit, radonAppointmentTypeId }, types);
  expect(read(3)).toMatchObject({ type: 'RADON', isKnownRadon: true, isFuture: false, isRecurrence: false });
  expect(read(0).isKnownRadon).toBe(false);
  expect([toLastEventModel(undefined, types), toNextEventModel(undefined)]).toEqual([{}, {}]);
});
