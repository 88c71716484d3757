import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { setData } from '@/foundation/storage/keyValueStorage';
import { QAV_API_ACCESS_TOKEN_KEY, QAV_API_REFRESH_TOKEN_KEY } from '@/foundation/storage/storageKeys';
import { readLogIn } from '@/session/biometricLogIn';
import { useBiometricSwitch } from './useBiometricSwitch';

vi.mock('@/store/selectors', () => ({ useCompanyKeys: () => ({ available: [], selected: 'harbor' }) }));

function storeTokens(age: string) {
  setData(QAV_API_ACCESS_TOKEN_KEY, `${age} access`);
  setData(QAV_API_REFRESH_TOKEN_KEY, `${age} refresh`);
}

it('stores the tokens of the moment, also when they were renewed since the menu was drawn', async () => {
  storeTokens('old');
  const { result } = await act(async () => renderHook(useBiometricSwitch));
  storeTokens('new');
  result.current.change();
  await expect.poll(() => result.current.isEnabled).toBe(true);
  expect(await readLogIn('harbor')).toMatchObject({
    accessToken: 'new access',
    refreshToken: 'new refresh',
  });
});
