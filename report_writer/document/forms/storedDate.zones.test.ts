/*
 * Checks the stored day in zones far behind and far ahead of UTC.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { storedDate } from './inputs';

afterEach(() => void vi.unstubAllEnvs());

test.each(['Pacific/Honolulu', 'Pacific/Auckland', 'Pacific/Chatham', 'Pacific/Kiritimati'])(
  'a date that is picked in %s is the same day in UTC',
  (zone) => {
    vi.stubEnv('TZ', zone);
    // Chatham, at +13:45 in January, needs 14:00, which is 00:15 UTC.
    expect(storedDate(dayjs('2026-01-15'))).toMatch(/^2026-01-15/);
  },
);
