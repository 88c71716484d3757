import { expect, it, vi } from 'vitest';
import { analytics, crash } from '@/platform/telemetry';
import { addAnalytics } from './analytics';
import { reportCrashlyticsError } from './crashReporting';

it('never fails its caller', () => {
  const down = new Error('down');
  const attributes = vi.spyOn(crash, 'setAttributes').mockReturnValue();
  const record = vi.spyOn(crash, 'record').mockReturnValue();
  vi.spyOn(analytics, 'event').mockImplementation(() => {
    throw down;
  });
  addAnalytics('login_screen_load', { test_param: 'test_data' });
  expect(record.mock.calls).toEqual([[down]]);

  reportCrashlyticsError(Object.assign(new TypeError('bad'), { stack: undefined }));
  expect(attributes).toHaveBeenLastCalledWith({ name: 'TypeError', message: 'bad', stack: '' });

  const broken = new Error('no crash reporter');
  attributes.mockImplementation(() => {
    throw broken;
  });
  reportCrashlyticsError('a text');
  expect(record).toHaveBeenLastCalledWith(broken);
});
