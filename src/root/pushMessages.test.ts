import { afterEach, expect, it, vi } from 'vitest';
import { createInspectionCache } from '@/store/calendar/cacheSlice';
import * as home from '@/store/calendar/homeSlices';
import { createStore } from '@/store/createStore';
import { openPhone, type Phone } from '../../tests/support/phone';
import { followPushMessage } from './pushMessages';

let phone: Phone | undefined;
afterEach(() => phone?.close());

function filledStore() {
  const store = createStore();
  store.dispatch(createInspectionCache({ id: 'order-1' } as never));
  store.dispatch(home.onFetchNextAppointment({ id: 'next' }));
  store.dispatch(home.onFetchLastAppointment({ id: 'last' }));
  return store;
}

it.each(['constructor', 'toString', '__proto__', 'order updated --->', undefined])(
  'ignores a message with another title: %s',
  (title) => {
    const store = filledStore();
    const before = store.getState();
    followPushMessage(store, {
      data: { ...(title && { title }), type: 'RESET_STORE', orderUUID: 'order-1' },
    });
    expect(store.getState()).toBe(before);
  },
);

it('asks for the next appointment after a change at the office, and forgets the old ones', async () => {
  phone = await openPhone();
  const { act, user } = phone;
  const order = { date: '2099-03-01 09:00:00', duration: 60, addressLine1: '1 Elm Street' };
  await act('POST', '/order', { ...order, scheduledDate: order.date, inspector1Id: user.id });
  const store = filledStore();
  followPushMessage(store, { data: { title: 'Event Updated', eventId: 'event-1' } });
  expect(store.getState().lastAppointment.id).toBeUndefined();
  await vi.waitFor(() => expect(store.getState().nextAppointment.address).toBe('1 Elm Street'));
});
