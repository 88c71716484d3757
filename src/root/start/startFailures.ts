import { Platform } from 'react-native';
import { isDamaged } from '@/platform/sqlite';

export interface StartFailure {
  title: string;
  text: string;
}

const isBrowser = Platform.OS === 'web';

export function startFailure(error: unknown): StartFailure {
  const reason = String(error);
  if (reason.includes('another tab'))
    return {
      title: 'QAV is open in another tab',
      text: 'Close the other tab, then go on here. The data on this device can only be used in one place at a time.',
    };
  if (isDamaged(error))
    return {
      title: 'The data on this device is damaged',
      text: `Delete QAV's data in the settings of ${isBrowser ? 'the browser' : 'this device, or install QAV again'}. Then log in: that brings back all that the office has. Only what was never sent is lost.`,
    };
  return {
    title: 'QAV could not start',
    text: `The data on this device could not be opened. Nothing has been lost: ${
      isBrowser
        ? 'please try again. A private window may offer no storage: then open QAV in an ordinary one.'
        : 'please try again, or restart the device.'
    }`,
  };
}

export const SLOW_START: StartFailure = {
  title: 'QAV takes long to start',
  text: 'It opens as soon as all of it has been loaded. If that does not happen, check your internet connection and try again.',
};
