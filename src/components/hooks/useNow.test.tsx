import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { testDevice } from '@/platform/device/index.node';
import { useNow } from './useNow';

afterEach(() => void vi.useRealTimers());

it('goes with the clock, and is right at once when the phone has slept', () => {
  vi.useFakeTimers({ now: dayjs('2026-05-14 23:57:40').toDate() });
  const { result } = renderHook(() => [useNow().format('D HH:mm'), useNow('day').format('D')]);
  act(() => void vi.advanceTimersByTime(25_000));
  expect(result.current).toEqual(['14 23:58', '14']);
  act(() => void vi.advanceTimersByTime(120_000));
  expect(result.current).toEqual(['15 00:00', '15']);

  vi.setSystemTime(dayjs('2026-05-18 07:10:00').toDate());
  act(() => testDevice.setActive(true));
  expect(result.current).toEqual(['18 07:10', '18']);
});
