import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { getAvailableTimeSlots } from '@/calendar/timeSlots/availableTimeSlots';
import { dayjs } from '@/foundation/format/dates';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { createStore } from '@/store/createStore';
import { useFreeTimes } from './useFreeTimes';

vi.mock('@/calendar/timeSlots/availableTimeSlots');
vi.mock('@/foundation/storage/sessionGetters');

function open() {
  const store = createStore();
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  const day = dayjs('2031-03-04');
  const { result } = renderHook(() => useFreeTimes(day, 60, { userId: 'anna' }), { wrapper });
  return { result, store };
}

it('an office that refuses to tell the times of somebody else is asked for those of the user', async () => {
  const asked = vi.mocked(getAvailableTimeSlots).mockResolvedValue([]);
  asked.mockRejectedValueOnce(new OfficeRequestError('', '', 403));
  vi.mocked(getUserId).mockResolvedValue('me');
  const { result } = open();
  await waitFor(() => expect(result.current).toEqual({ slots: [], areOwn: true }));
  expect(asked.mock.calls.map(([, , , uid]) => uid)).toEqual(['anna', 'me']);
});

it('a failed request is not a day without free times, and can be sent again', async () => {
  vi.mocked(getAvailableTimeSlots)
    .mockRejectedValueOnce(new OfficeRequestError('', '', 503))
    .mockResolvedValue([]);
  const { result, store } = open();
  await waitFor(() => expect(result.current.retry).toBeDefined());
  expect(result.current.slots).toBeUndefined();

  act(() => result.current.retry?.());
  await waitFor(() => expect(result.current).toEqual({ slots: [], areOwn: false }));
  expect(store.getState().loader.isLoading).toBe(false);
});
