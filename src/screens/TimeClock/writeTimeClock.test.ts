import { afterEach, expect, it, vi } from 'vitest';
import { writeTimeClock } from './writeTimeClock';

afterEach(() => void vi.useRealTimers());

it('a second quick tap meets no button, however fast the office answers', async () => {
  vi.useFakeTimers();
  const [readAgain, onEnd] = [vi.fn(), vi.fn()];
  void writeTimeClock(async () => ({ id: 1 }), readAgain).then(onEnd);
  await vi.advanceTimersByTimeAsync(400);
  expect([readAgain.mock.calls.length, onEnd.mock.calls.length]).toEqual([1, 0]);
  await vi.advanceTimersByTimeAsync(100);
  expect(onEnd).toHaveBeenCalled();
});
