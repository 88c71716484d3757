import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { getAvailableTimeSlots } from '@/calendar/timeSlots/availableTimeSlots';
import { dayjs } from '@/foundation/format/dates';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { createStore } from '@/store/createStore';
import { useFreeTimes } from './useFreeTimes';

vi.mock('@/calendar/timeSlots/availableTimeSlots');

it('a failed request is not a day without free times; the same day, chosen again, is asked for again', async () => {
  vi.mocked(getAvailableTimeSlots).mockRejectedValueOnce(new Error('500')).mockResolvedValue([]);
  const store = createStore();
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  const { result, rerender } = renderHook(
    ({ day }) => useFreeTimes(day, 60, { isOnline: true, userId: 'anna' }),
    {
      initialProps: { day: dayjs('2031-03-04') },
      wrapper,
    },
  );
  const alert = await vi.waitUntil(() => currentNotices().alert);
  act(() => pressAlertButton(alert.buttons[0]!));
  expect(result.current).toBeUndefined();

  rerender({ day: dayjs('2031-03-04') });
  await waitFor(() => expect(result.current).toEqual([]));
  expect(store.getState().loader.isLoading).toBe(false);
});
