import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { getAvailableTimeSlots } from '@/calendar/timeSlots/availableTimeSlots';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { dayjs } from '@/foundation/format/dates';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { createStore } from '@/store/createStore';
import { useTimeChoice } from './useTimeChoice';

vi.mock(import('@/calendar/timeSlots/availableTimeSlots'), async (original) => ({
  ...(await original()),
  getAvailableTimeSlots: vi.fn(),
}));

const DAY = '2031-03-04';
const at = (time: string) => `${DAY} ${time}:00`;

/** Anna is free at 2 pm for an hour only; Ben is free at 10 am. */
const free = (duration: unknown, uid: string) => {
  if (uid === 'ben') return ['10:00'];
  return Number(duration) > 60 ? ['9:00'] : ['9:00', '14:00'];
};
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: dayjs(at('08:50')).toDate() });
  vi.mocked(getAvailableTimeSlots).mockImplementation(async (_from, _to, duration, uid) => [
    {
      date: dayjs(DAY),
      timeSlots: free(duration, uid).map((time) => {
        const startTime = dayjs(`${DAY} ${time}`);
        return { startTime, endTime: startTime.add(Number(duration), 'minute') };
      }),
    },
  ]);
});
afterEach(() => void vi.useRealTimers());

interface Setting {
  duration: number;
  inspectorId: string;
}

const order = (start: string, steps: object = {}, chosenAt?: string) =>
  ({
    ...createStore().getState().createOrder.filledData,
    BOOK_INSPECTION_TIME: {
      date: at(start),
      timeSlot: { startTime: at(start), endTime: at(`${Number(start.slice(0, 2)) + 1}:${start.slice(3)}`) },
      chosenAt,
    },
    ...steps,
  }) as OrderFilledData;

async function open(
  draft: OrderFilledData,
  { isOnline = true, ...setting }: Partial<Setting> & { isOnline?: boolean } = {},
) {
  const store = createStore();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>
      <GlobalContext
        value={{ isOnline, globalDateFormat: '', globalTimeFormat: '', globalDateTimeFormat: '' }}
      >
        {children}
      </GlobalContext>
    </Provider>
  );
  const initialProps = { duration: 60, inspectorId: 'anna', ...setting };
  const hook = renderHook((props: Setting) => useTimeChoice(draft, props), { wrapper, initialProps });
  const settle = () => act(async () => {});
  await settle();
  return {
    time: () => hook.result.current,
    slot: () => hook.result.current.booking?.timeSlot,
    async change(changes: Partial<Setting>) {
      hook.rerender({ ...initialProps, ...changes });
      await settle();
    },
  };
}

it('a new order keeps its time only while that is free, for this long and with this inspector', async () => {
  const { slot, change } = await open(order('14:00', {}, at('08:40')));
  expect(slot()).toEqual({ startTime: at('14:00'), endTime: at('15:00') });
  await change({ duration: 30 });
  expect(slot()?.endTime).toBe(at('14:30'));
  await change({ duration: 240 });
  expect(slot()).toBeUndefined();
  await change({ inspectorId: 'ben' });
  expect(slot()).toBeUndefined();
  await change({});
  expect(slot()?.endTime).toBe(at('15:00'));
});

it('a stored order keeps its time, which the office counts as taken, but not with a busy inspector', async () => {
  const stored = order('11:00', { EDIT_SETTINGS: { isEdit: true, loaded: { start: at('11:00') } } });
  const { slot, change, time } = await open(stored, { duration: 240 });
  expect(slot()?.startTime).toBe(at('11:00'));
  await change({ inspectorId: 'ben' });
  expect(slot()).toBeUndefined();
  act(() => time().override(true));
  expect(slot()?.startTime).toBe(at('11:00'));
});

it('a time that has begun since it was chosen holds until its end, though the office no longer offers it', async () => {
  vi.setSystemTime(dayjs(at('12:10')).toDate());
  const { slot, change, time } = await open(order('12:00', {}, at('11:50')));
  expect(slot()?.startTime).toBe(at('12:00'));
  expect(time().freeTimes?.map(({ startTime }) => startTime.hour())).toEqual([12, 9, 14]);
  await change({ inspectorId: 'ben' });
  expect(slot()).toBeUndefined();
  await change({ duration: 240 });
  expect(slot()).toBeUndefined();
  vi.setSystemTime(dayjs(at('13:01')).toDate());
  expect((await open(order('12:00', {}, at('11:50')))).slot()).toBeUndefined();
});

it.each([false, true])(
  'without free times (online: %s) any time counts, but none that has passed since it was chosen',
  async (isOnline) => {
    const override = {
      BOOK_INSPECTION_TIME: {
        ...order('09:00', {}, at('08:40')).BOOK_INSPECTION_TIME,
        isTimeOverride: isOnline,
      },
    };
    expect((await open(order('09:00', override), { isOnline })).slot()?.startTime).toBe(at('09:00'));
    vi.setSystemTime(dayjs(at('10:10')).toDate());
    const late = await open(order('09:00', override), { isOnline });
    expect(late.slot()).toBeUndefined();
    act(() => late.time().chooseStart('9:00 am - 10:00 am'));
    expect(late.slot()?.startTime).toBe(at('09:00'));
  },
);
