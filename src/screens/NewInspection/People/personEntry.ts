import type { PersonDetails } from '@/orders/requests/orderBody';
import { ADDRESS_AND_NOTES, FURTHER_PHONES, filledFields } from '@/orders/requests/requestFields';
import type { ContactFormResult, PersonData } from '@/people/personValues';
import { newUuid } from '@/platform/uuid';
import { type ContactFields, contactOf } from '@/screens/OrderSteps/People/orderPeople';

const FURTHER_FIELDS = [...FURTHER_PHONES, ...ADDRESS_AND_NOTES];

/** What the view and the form show: the stored record with the draft laid over it. */
export const shownPerson = (
  contact: ContactFields,
  entry: PersonDetails,
  stored?: PersonData,
): PersonData => ({
  ...stored,
  ...((contact.first || contact.last || !stored) && contact),
  ...filledFields(entry, FURTHER_FIELDS),
});

/**
 * The draft's record after "Done" in a form. The office overwrites a person with everything that the order holds, so
 * of the further fields the record has only those that the user has changed, now or earlier, and no empty ones.
 */
export const entryOf = (
  result: ContactFormResult,
  changed: readonly string[],
  before: PersonDetails & { isTypedIn?: boolean } = {},
) => ({
  ...contactOf(result),
  ...filledFields(
    result,
    FURTHER_FIELDS.filter((field) => changed.includes(field) || before[field]),
  ),
  // With a UUID from the phone, an order that is sent twice does not create the person twice.
  id: result.id || newUuid(),
  isTypedIn: !result.id || before.isTypedIn,
});
