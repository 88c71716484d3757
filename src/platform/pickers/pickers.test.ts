import { launchImageLibraryAsync } from 'expo-image-picker';
import { afterEach, expect, test, vi } from 'vitest';
import { systemScreens } from '../systemScreens';
import { pickers } from './index.native';

vi.mock('expo-file-system', () => ({}));
const copied = vi.hoisted(() => [{ name: 'of an earlier pick' }]);
vi.mock('../files/phoneFiles', () => ({
  temporary: '/cache',
  folderAt: () => ({ exists: true, list: () => copied }),
}));
vi.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: vi.fn(),
  UIImagePickerPreferredAssetRepresentationMode: {},
}));

afterEach(() => void vi.useRealTimers());

test('a second press opens no second photo library, and the overlays return after the first', async () => {
  const first = Promise.withResolvers<{ assets: null; canceled: true }>();
  vi.mocked(launchImageLibraryAsync).mockReturnValueOnce(first.promise);
  const answer = pickers.media({ type: 'photo', limit: 1 });
  expect(await pickers.media({ type: 'photo', limit: 1 })).toEqual({ kind: 'cancelled' });
  expect(launchImageLibraryAsync).toHaveBeenCalledTimes(1);
  expect(systemScreens.areOpen()).toBe(true);

  first.resolve({ assets: null, canceled: true });
  expect(await answer).toEqual({ kind: 'cancelled' });
  expect(systemScreens.areOpen()).toBe(false);

  vi.mocked(launchImageLibraryAsync).mockRejectedValueOnce(new Error('no room'));
  expect(await pickers.media({ type: 'photo', limit: 1 })).toMatchObject({ kind: 'error' });
  expect(systemScreens.areOpen()).toBe(false);
});

test('the overlays return with the first copy: the photo library has closed, but goes on copying', async () => {
  vi.useFakeTimers();
  const copying = Promise.withResolvers<{ assets: null; canceled: true }>();
  vi.mocked(launchImageLibraryAsync).mockReturnValueOnce(copying.promise);
  const answer = pickers.media({ type: 'mixed', limit: 100 });
  vi.advanceTimersByTime(60_000);
  expect(systemScreens.areOpen()).toBe(true);

  copied.push({ name: 'the first of many' });
  vi.advanceTimersByTime(1000);
  expect(systemScreens.areOpen()).toBe(false);
  void systemScreens.during(() => new Promise(() => {}));
  copying.resolve({ assets: null, canceled: true });
  await answer;
  expect(systemScreens.areOpen()).toBe(true);
  expect(vi.getTimerCount()).toBe(0);
});
