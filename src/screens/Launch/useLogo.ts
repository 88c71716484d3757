import { useEffect, useState } from 'react';
import { getQavTmLogo, initializeFirebaseConfig } from '@/foundation/office/remoteConfig';

/** The address of the logo. A new install learns it only while the screen is shown already. */
export function useLogo(): string {
  const [logo, setLogo] = useState(getQavTmLogo);
  useEffect(() => {
    if (logo) return;
    initializeFirebaseConfig().then(
      () => setLogo(getQavTmLogo()),
      // the screen does without
      () => undefined,
    );
  }, [logo]);
  return logo;
}
