import { TEXT_MAY_BE_SENT } from '@/foundation/constants/texts';
import { mayBeDone } from '@/foundation/office/officeRequest';

/** What the sender of a text message is told when its request fails. */
export const unsentText = (error: unknown): string =>
  mayBeDone(error) ? TEXT_MAY_BE_SENT : 'Failed to send text message, please try again later.';
