import type { ChosenUser } from '@/orders/drafts/drafts';
import type { LoggedInUser } from '@/session/records';

/** The office books what has no inspector for the signed-in user, so that one who does not inspect must name one. */
export const lacksInspector = (chosen: ChosenUser | undefined, { isInspector }: LoggedInUser): boolean =>
  !chosen?.id && !isInspector;
