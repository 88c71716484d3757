/*
 * Follows one signed-in user through a first bulk sync and the clearing of local data, against
 * test services without reports. The steps share their state and depend on their order.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { getObjectData } from '@/foundation/storage/keyValueStorage';
import { keyValue } from '@/platform/keyValue';
import { signIn, startServices, type TestServices } from '../../tests/support/services';
import { BulkSync, CheckInspectionRWData, ClearAllLocalDb } from '.';

let services: TestServices;
beforeAll(async () => {
  services = await startServices({ scenario: 'empty' });
  await signIn();
});
afterAll(() => services.close());

it('gets a token of its own, keeps it sealed, and asks for reports with it', async () => {
  // Silences the errors that the steps below may log.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(await CheckInspectionRWData(['a'])).toBe(false);
  const progress: unknown[] = [];
  expect(await BulkSync(({ payload }) => progress.push(payload.value), 'Main Office', [])).toBe(true);
  // The last step reports 90 a second time; the value never goes back.
  expect(progress).toEqual([10, 20, 30, 40, 50, 60, 70, 90, 90]);
  // The same question gave false before the sync; now it gets an answer for each guid.
  expect(await CheckInspectionRWData(['a'])).toEqual([{ guid: 'a', isRWDataPresent: false }]);

  expect(await getObjectData('rwQAVuserData')).toEqual({
    company_key: 'harborview',
    company_name: 'Main Office',
    expiry_date: '',
  });
  // The company's key must not be readable in the stored token.
  expect(await keyValue.get('accessToken')).not.toContain('harborview');
  await ClearAllLocalDb();
  expect(await keyValue.get('rwQAVuserData')).toBeNull();
});
