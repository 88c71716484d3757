import { NavigationContainer } from '@react-navigation/native';
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { getAvailableTimeSlots } from '@/calendar/timeSlots/availableTimeSlots';
import { dayjs } from '@/foundation/format/dates';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { createStore } from '@/store/createStore';
import { editRadon } from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { useVisitTime } from './useVisitTime';

vi.mock('@/foundation/storage/sessionGetters');
vi.mock(import('@/calendar/timeSlots/availableTimeSlots'), async (original) => ({
  ...(await original()),
  getAvailableTimeSlots: vi.fn(),
}));

const slot = (hour: number) => {
  const startTime = dayjs('2099-03-04').hour(hour);
  return { startTime, endTime: startTime.add(30, 'minute') };
};

it.each([
  ['its owner', 11, false, '9'],
  ['somebody who is busy then', 12, false, undefined],
  ['somebody whose times the office keeps to itself', 12, true, '9'],
])('an edited visit keeps its time with %s: %s', async (_, intId, isRefused, kept) => {
  vi.mocked(getUserId).mockResolvedValue('me');
  vi.mocked(getAvailableTimeSlots).mockImplementation(async (_from, _to, _minutes, uid) => {
    if (isRefused && uid !== 'me') throw new OfficeRequestError('', '', 403);
    return [{ date: dayjs('2099-03-04'), timeSlots: [slot(14)] }];
  });
  const store = createStore();
  store.dispatch(
    fillDraft(editRadon, {
      EDIT_SETTINGS: { isEdit: true, isRadon: true, isDropoff: true, ownerId: 11 },
      RADON_DROP_OFF: { timeSlot: { startTime: '2099-03-04 09:00:00', endTime: '2099-03-04 09:30:00' } },
      RADON_DROP_OFF_USER: { radonDropOffUser: { id: 'anna', intId } },
    }),
  );
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>
      <NavigationContainer>{children}</NavigationContainer>
    </Provider>
  );
  const { result } = renderHook(() => useVisitTime('RADON_DROP_OFF'), { wrapper });
  await act(async () => {});
  expect(result.current.slot?.startTime.format('H')).toBe(kept);
});
