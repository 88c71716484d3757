import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterAll, expect, it, vi } from 'vitest';
import { displayLoader } from '@/foundation/actions';
import { rebuildCalendar } from '@/store/calendar/rebuildCalendar';
import { openOrderDesk } from '../../../tests/support/orderDesk';
import { useShownOrder } from './useShownOrder';

vi.mock('@react-navigation/native', () => ({ useIsFocused: () => true }));

const desk = await openOrderDesk();
afterAll(() => desk.close());

it('the open page follows the office after a push message and a return of the app, once for each', async () => {
  const [{ id }] = await desk.orders();
  await desk.open(id);
  const store = desk.store();
  const { result } = renderHook(() => useShownOrder(id), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  const refreshes = async () =>
    (await desk.services.requests('office')).filter((request) => request.includes(`/order/${id}/events`))
      .length;
  const calm = async () => {
    for (let known = -1, now = 0; known !== now; now = await refreshes()) {
      known = now;
      await act(() => new Promise((resolve) => setTimeout(resolve, 300)));
    }
  };
  const rebuild = () => act(async () => store.dispatch(rebuildCalendar()));
  await calm();

  const before = await refreshes();
  desk.services.store.update('order', 'harborview', id, { squareFeet: 4321 });
  await rebuild();
  await vi.waitFor(() => expect(result.current?.order.squareFeet).toBe('4321'));
  await calm();
  expect((await refreshes()) - before).toBe(1);

  // what shows the loader may be changing the order
  await act(async () => store.dispatch(displayLoader(true)));
  desk.services.store.update('order', 'harborview', id, { squareFeet: 5432 });
  await rebuild();
  await calm();
  expect(result.current?.order.squareFeet).toBe('4321');
  await act(async () => store.dispatch(displayLoader(false)));
  await vi.waitFor(() => expect(result.current?.order.squareFeet).toBe('5432'));
});
