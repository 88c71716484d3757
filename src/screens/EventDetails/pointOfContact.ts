import type { RadonEquipmentSchedule } from '@/calendar/radon/radonEquipmentSchedule';
import * as contacts from '@/foundation/constants/appConstants';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import type { Contact, InspectionDetail } from '@/orders/details/inspectionDetail';

type Person = Partial<Contact>;
type People = Pick<InspectionDetail, 'client' | 'buyersAgent' | 'sellersAgent'>;

/** The point of contact for a radon visit; an empty record when none is set. */
export function findPointOfContactDetail(radon: Partial<RadonEquipmentSchedule>, order: People): Person {
  switch (radon.contactType) {
    case contacts.RADON_OTHER_INFO_CUSTOMER:
      return order.client ?? {};
    case contacts.RADON_OTHER_INFO_BUYER_AGENT:
      return order.buyersAgent ?? {};
    case contacts.RADON_OTHER_INFO_SELLER_AGENT:
      return order.sellersAgent ?? {};
    case contacts.RADON_OTHER_INFO_CONTACT: {
      const [first, ...rest] = radon.contactOtherName?.split(' ') ?? [];
      const { contactOtherEmail: email, contactOtherMobilePhone: workPhone } = radon;
      return { first, last: rest.join(' '), email, workPhone };
    }
    default:
      return {};
  }
}

/** "Ann Lee (Other Contact)", or only the kind of contact when there is no name. */
export function contactTitle(contactType: number | undefined, { first = '', last = '' }: Person): string {
  const type =
    contacts.POINT_OF_CONTACT_VALUES.find(({ id }) => id === contactType)?.name ?? NOT_APPLICABLE_STRING;
  return first || last ? `${first} ${last} (${type})` : type;
}
