import { expect, it } from 'vitest';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { createStore } from '@/store/createStore';
import { onFetchInspectionDetailById, onFetchRadonDetail } from '@/store/slices';
import { heldOrder } from './heldOrder';

it.each([
  ['InspectionDetails', 'order', true],
  ['NewInspectionDetails', 'order', true],
  ['InspectionDetails', 'other order', false],
  ['RadonDetails', 'radon', true],
  ['RadonDetails', 'other radon', false],
  ['CalendarEventDetail', 'event', false],
  ['CalendarEventDetail', 'order', false],
])('what is pressed on %s of the %s acts on the loaded order: %s', (screen, uuid, isHeld) => {
  const store = createStore();
  const order = { id: 'order', orderId: 7 } as InspectionDetail;
  store.dispatch(onFetchInspectionDetailById(order));
  store.dispatch(onFetchRadonDetail({ id: 'radon', radonOrderId: 7 } as CalendarEvent));
  expect(heldOrder(store.getState(), screen, uuid)).toBe(isHeld ? order : undefined);
});
