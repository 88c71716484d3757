import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { rebuildCalendar } from '@/store/calendar/rebuildCalendar';
import { createStore } from '@/store/createStore';
import { useNextInspection } from './useNextInspection';

const office = vi.hoisted(() => ({ next: '' }));
vi.mock('@/navigation/headers/TopTabs', () => ({ useIsShown: () => true }));
vi.mock('@/orders/details/nextInspection', () => ({
  getTodayAppointmentCount: async () => ({}),
  getNextInspection: async () => ({ id: office.next }),
}));

it('follows the office, but not while the inspection is being rescheduled', async () => {
  const store = createStore();
  const changeAtOffice = (next: string) =>
    act(async () => {
      office.next = next;
      store.dispatch(rebuildCalendar());
    });
  const { result, rerender } = renderHook((isInUse) => useNextInspection(dayjs(), isInUse), {
    initialProps: false,
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  await changeAtOffice('first');
  expect(result.current).toEqual({ id: 'first' });

  const answers = changeAtOffice('second');
  rerender(true);
  await answers;
  await changeAtOffice('third');
  expect(result.current).toEqual({ id: 'first' });
  await act(async () => rerender(false));
  expect(result.current).toEqual({ id: 'third' });
});
