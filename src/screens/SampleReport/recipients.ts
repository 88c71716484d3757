import { isValidEmail } from '@/foundation/format/checks';

/** What the user has typed into the fields, as the office takes it: without the empty ones. */
export const joinRecipients = (entries: readonly string[]): string => entries.filter(Boolean).join(',');

/** One address at least, and none that cannot be right. */
export const areRecipientsValid = (entries: readonly string[]): boolean => {
  const given = entries.filter(Boolean);
  return given.length > 0 && given.every(isValidEmail);
};
