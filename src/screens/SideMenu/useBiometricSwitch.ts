import { useEffect, useState } from 'react';
import { logError } from '@/foundation/logger';
import { getData } from '@/foundation/storage/keyValueStorage';
import {
  QAV_API_ACCESS_TOKEN_KEY,
  QAV_API_REFRESH_TOKEN_KEY,
  USER_NAME,
} from '@/foundation/storage/storageKeys';
import { TRY_AGAIN } from '@/orders/outcome';
import { credentials } from '@/platform/credentials';
import { notices } from '@/platform/notices';
import { removeLogIn, saveLogIn } from '@/session/biometricLogIn';
import { useCompanyKeys } from '@/store/selectors';

const readLogIn = async () => ({
  userName: (await getData(USER_NAME)) ?? '',
  refreshToken: (await getData(QAV_API_REFRESH_TOKEN_KEY)) ?? '',
  accessToken: (await getData(QAV_API_ACCESS_TOKEN_KEY)) ?? '',
});

async function store(companyKey: string, isEnabled: boolean) {
  if (isEnabled) await saveLogIn({ ...(await readLogIn()), companyKey });
  else await removeLogIn(companyKey);
}

/** Whether the user can log in to the company without a password, and the switch that changes it. */
export function useBiometricSwitch() {
  const { available, selected } = useCompanyKeys();
  const companyKey = selected || available[0] || '';
  const [isEnabled, setIsEnabled] = useState(false);

  useEffect(() => {
    credentials.get(`companyKey-${companyKey}`).then(
      (entry) => setIsEnabled(Boolean(entry) && entry?.secret === selected),
      (error) => logError(`useBiometricSwitch: ${error}`),
    );
  }, [companyKey, selected]);

  const change = async () => {
    const done = isEnabled ? 'Biometric login disabled.' : 'Biometric login enabled successfully.';
    try {
      await store(companyKey, !isEnabled);
      setIsEnabled(!isEnabled);
      notices.alert(done);
    } catch (error) {
      logError(`Changing the biometric login failed: ${error}`);
      notices.alert('Biometric login was not changed', TRY_AGAIN);
    }
  };
  return { isEnabled, change: () => void change() };
}
