import { launchImageLibraryAsync } from 'expo-image-picker';
import { expect, test, vi } from 'vitest';
import { systemScreens } from '../systemScreens';
import { pickers } from './index.native';

vi.mock('expo-file-system', () => ({}));
vi.mock('../files/phoneFiles', () => ({}));
vi.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: vi.fn(),
  UIImagePickerPreferredAssetRepresentationMode: {},
}));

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
