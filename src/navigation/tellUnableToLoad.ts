import { NO_CONNECTION, TRY_AGAIN } from '@/foundation/constants/texts';
import { isOnline } from '@/foundation/isOnline';
import { notices } from '@/platform/notices';

/** Tells that a record, such as "the radon", can't be shown, and why. */
export const tellUnableToLoad = (what: string): void =>
  notices.alert(`Unable to load ${what}`, isOnline() ? TRY_AGAIN : NO_CONNECTION, [{ text: 'Ok' }]);
