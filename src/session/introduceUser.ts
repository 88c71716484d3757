import { getConfigFromFirebase } from '@/foundation/office/remoteConfig';
import { crash, guidance, recorder } from '@/platform/telemetry';

interface SignedIn {
  id: string;
  username: string;
  companyKey: string;
}

/** Whether a remote setting, "ALL" or a comma-separated list of company keys, includes this company. */
const names = (setting: string, companyKey: string) => {
  const listed = getConfigFromFirebase(setting);
  return listed === 'ALL' || listed.split(',').includes(companyKey);
};

/** Identifies the signed-in user to crash reporting, in-app guidance and session recording. */
export function introduceUser({ id, username, companyKey }: SignedIn): void {
  crash.setUser({ id: username, username, company: companyKey });
  guidance.startSession(id, companyKey, { username }, { companykey: companyKey });
  if (names('LOGROCKET_ENABLED_CK', companyKey)) recorder.identify(username, { name: username, companyKey });
}
