import { NavigationContainer } from '@react-navigation/native';
import { renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import { IS_PAC_SERVICE_ADDED } from '@/foundation/storage/storageKeys';
import { currentNotices } from '@/platform/notices';
import { useResendReminder } from './useResendReminder';

it('reminds to send a signed agreement again after pay at close was added', async () => {
  setObjectData(IS_PAC_SERVICE_ADDED, true);
  renderHook(() => useResendReminder(true), { wrapper: NavigationContainer });
  expect((await vi.waitUntil(() => currentNotices().alert)).title).toBe('Re-send Inspection Agreement');
});
