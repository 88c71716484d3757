import { NO_CONNECTION, TRY_AGAIN } from '@/foundation/constants/texts';

/** The result of a user's action, with the message that the screen shows. */
export interface Outcome {
  success: boolean;
  /** Empty when there is nothing to show, or when the message was shown already. */
  message: string;
  /** There was no answer. The same request may be sent again. */
  unanswered?: boolean;
}

export const done = (message = ''): Outcome => ({ success: true, message });
export const notDone = (message = ''): Outcome => ({ success: false, message });
export const noAnswer = (message: string = TRY_AGAIN): Outcome => ({ ...notDone(message), unanswered: true });

export { NO_CONNECTION, TRY_AGAIN };
export const NOT_STORED =
  'It could not be saved on this device. Make sure that the device has free space, and then try again.';
/** Stands before the office's reason. */
export const NOT_UPDATED = 'Failed to update inspection appointment:\n';
export const MUST_SYNC_FIRST =
  'This order has changes that the office does not have yet. Please sync, and then try again.';
export const ONLY_AT_OFFICE =
  'This order has a service that the office no longer offers. It can only be changed at the office.';
export const FEES_ONLY_AT_OFFICE =
  'This order has a fee or a coupon that the office no longer offers. Its fees can only be changed at the office.';
export const SERIES_MUST_SYNC_FIRST =
  'This series has changes that the office does not have yet. Please sync, and then try again.';
