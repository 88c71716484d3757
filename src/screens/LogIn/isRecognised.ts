import { biometrics } from '@/platform/biometrics';
import { notices } from '@/platform/notices';

/** Asks for a fingerprint or face. If the device can't do that, tells the user why. */
export async function isRecognised(): Promise<boolean> {
  const ok = [{ text: 'ok' }];
  if (!(await biometrics.hasHardware())) {
    notices.alert('enter password', 'biometric not supported', ok);
    return false;
  }
  if (!(await biometrics.isEnrolled())) {
    notices.alert('Biometric record not found', 'please login with username/password', ok);
    return false;
  }
  return biometrics.authenticate({ prompt: 'Login with biometric', cancelLabel: 'Cancel' });
}
