import { useState } from 'react';
import { ToastNotification } from '@/components/overlays/ToastNotification';
import { useAndroidBackHandler } from '@/navigation/leaving/useAndroidBackHandler';
import { useNoWayBack } from '@/navigation/leaving/useNoWayBack';
import { LaunchPage } from './LaunchPage';
import { useCompanyKeySearch } from './useCompanyKeySearch';
import { useLogo } from './useLogo';

/** The first screen of a new install. */
export function Launch() {
  const [toast, setToast] = useState('');
  useNoWayBack();
  useAndroidBackHandler({ onShowToast: setToast });
  return (
    <>
      <LaunchPage logo={useLogo()} {...useCompanyKeySearch()} />
      <ToastNotification visible={toast !== ''} message={toast} onHide={() => setToast('')} />
    </>
  );
}
