import { useState } from 'react';
import { ToastNotification } from '@/components/overlays/ToastNotification';
import { getQavTmLogo } from '@/foundation/office/remoteConfig';
import { useAndroidBackHandler } from '@/navigation/leaving/useAndroidBackHandler';
import { useNoWayBack } from '@/navigation/leaving/useNoWayBack';
import { LaunchPage } from './LaunchPage';
import { useCompanyKeySearch } from './useCompanyKeySearch';

/** The first screen of a new install. */
export function Launch() {
  const [toast, setToast] = useState('');
  // read once: a logo that arrives later would move the field while the user types
  const [logo] = useState(getQavTmLogo);
  useNoWayBack();
  useAndroidBackHandler({ onShowToast: setToast });
  return (
    <>
      <LaunchPage logo={logo} {...useCompanyKeySearch()} />
      <ToastNotification visible={toast !== ''} message={toast} onHide={() => setToast('')} />
    </>
  );
}
