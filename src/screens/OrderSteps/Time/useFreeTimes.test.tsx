import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { getAvailableTimeSlots } from '@/calendar/timeSlots/availableTimeSlots';
import { dayjs } from '@/foundation/format/dates';
import { createStore } from '@/store/createStore';
import { useFreeTimes } from './useFreeTimes';

vi.mock('@/calendar/timeSlots/availableTimeSlots');

it('a failed request is not a day without free times, and can be sent again', async () => {
  vi.mocked(getAvailableTimeSlots).mockRejectedValueOnce(new Error('500')).mockResolvedValue([]);
  const store = createStore();
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  const day = dayjs('2031-03-04');
  const { result } = renderHook(() => useFreeTimes(day, 60, { isOnline: true, userId: 'anna' }), { wrapper });
  await waitFor(() => expect(result.current.retry).toBeDefined());
  expect(result.current.slots).toBeUndefined();

  act(() => result.current.retry?.());
  await waitFor(() => expect(result.current).toEqual({ slots: [] }));
  expect(store.getState().loader.isLoading).toBe(false);
});
