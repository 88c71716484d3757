import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setData } from '@/foundation/storage/keyValueStorage';
import { keyValue } from '@/platform/keyValue';
import { quiet } from '../../tests/support/phone';
import { autoSyncMonitor } from './autoSyncMonitor';

beforeEach(() => quiet());
afterEach(async () => {
  vi.useRealTimers();
  autoSyncMonitor.resetFailedAttempts();
  await keyValue.clear();
});

const at = (hour: number, minute = 0) => {
  vi.useFakeTimers({ now: new Date(2024, 4, 2, hour, minute), toFake: ['Date'] });
  return autoSyncMonitor.updateStatus(true);
};

it('fetches from 9 to 17 and sends at any hour, online, and not after three failures', async () => {
  const decisions: boolean[][] = [];
  for (const [hour, minute] of [
    [8, 59],
    [9, 0],
    [16, 59],
    [17, 0],
  ] as const) {
    await at(hour, minute);
    decisions.push([autoSyncMonitor.shouldRunSync(), autoSyncMonitor.maySend()]);
  }
  expect(decisions).toEqual([
    [false, true],
    [true, true],
    [true, true],
    [false, true],
  ]);

  await at(10);
  for (const error of ['Offline', 'Offline', undefined]) autoSyncMonitor.logSyncAttempt(false, error);
  expect([autoSyncMonitor.shouldRunSync(), autoSyncMonitor.maySend()]).toEqual([false, false]);
  expect(autoSyncMonitor.getStatus()).toMatchObject({ failedAttempts: 3, lastError: 'Unknown error' });
  autoSyncMonitor.logSyncAttempt(true);
  expect(autoSyncMonitor.shouldRunSync()).toBe(true);
  await autoSyncMonitor.updateStatus(false);
  expect([autoSyncMonitor.shouldRunSync(), autoSyncMonitor.maySend()]).toEqual([false, false]);
});

it('knows when the next sync is due', async () => {
  setData('syncDate', '2024-05-02 10:15:00');
  expect((await at(11)).nextScheduledSync).toBe('2024-05-02 11:15:00');
  setData('syncDate', '2024-05-02 17:30:00');
  expect((await at(18)).nextScheduledSync).toBe('2024-05-02 11:15:00');
});
