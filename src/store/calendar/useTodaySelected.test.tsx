import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { testDevice } from '@/platform/device/index.node';
import { createStore } from '@/store/createStore';
import { setCalendar } from '@/store/slices';
import { useTodaySelected } from './useTodaySelected';

afterEach(() => void vi.useRealTimers());

it('today stays selected when the day changes, another day as well', () => {
  const seenAt = (time: string) => {
    vi.setSystemTime(dayjs(time).toDate());
    act(() => testDevice.setActive(true));
    return store.getState().calendar.selectedDate.format('MMM D');
  };
  vi.useFakeTimers({ now: dayjs('2026-05-14 16:00').toDate() });
  const store = createStore();
  renderHook(useTodaySelected, {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  expect(seenAt('2026-05-15 07:00')).toBe('May 15');
  act(() => void store.dispatch(setCalendar({ selectedDate: dayjs('2026-05-14') })));
  expect(seenAt('2026-05-16 07:00')).toBe('May 14');
});
