import { isOnline } from '@/foundation/isOnline';
import { notices } from '@/platform/notices';

/** Tells that a record, such as "the radon", can't be shown, and why. */
export const tellUnableToLoad = (what: string): void =>
  notices.alert(
    `Unable to load ${what}`,
    isOnline()
      ? 'Something went wrong. Please try again.'
      : 'No internet connection. Make sure that Wi-Fi or mobile data is turned on, and then try again.',
    [{ text: 'Ok' }],
  );
