import { isValidEmail } from '@/foundation/format/checks';
import type { TitleCompany } from '@/orders/details/pacDetail';
import type { Option } from '@/session/records';
import type { OrderFilledData } from './drafts';

export type CompanyEntry = NonNullable<OrderFilledData['PAC_COMPANY']>;

/** `value` is the state's UUID, `id` its integer id. */
export interface StatePickerEntry {
  label: string;
  value: string;
  id: number;
}

export const statePickerEntries = (states: readonly Option[] = []): StatePickerEntry[] => [
  ...new Map(
    states.map(({ id, name, intId }) => [id, { label: name ?? '', value: String(id), id: Number(intId) }]),
  ).values(),
];

const LEAST_CHARACTERS = 3;

/** Searches by name and sorts by e-mail address. A text under three characters finds all. */
export function searchPACCompany(companies: readonly TitleCompany[], text: string): TitleCompany[] {
  const wanted = text.length < LEAST_CHARACTERS ? '' : text.toLowerCase();
  const key = ({ email }: TitleCompany) => email ?? '';
  return companies
    .filter(({ name }) => (name ?? '').toLowerCase().includes(wanted))
    .sort((one, other) => Number(key(one) > key(other)) - Number(key(one) < key(other)));
}

export const companyEntryOf = (company: TitleCompany, states: readonly StatePickerEntry[]): CompanyEntry => ({
  id: company.id,
  name: company.name,
  phone: company.phoneNumber,
  email: company.email,
  contact: company.contact,
  address1: company.addressLine1,
  address2: company.addressLine2,
  city: company.city,
  zipcode: company.postalCode,
  state: states.find(({ id }) => id === company.stateId),
  validation: false,
});

/** A typed company, unlike one from the list, needs a phone number and an e-mail address. */
export const lacksContact = ({ id, name, phone, email }: CompanyEntry): boolean =>
  !id && Boolean(name) && !(phone && isValidEmail(email ?? ''));
