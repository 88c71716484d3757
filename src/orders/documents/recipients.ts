import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { isValidEmail } from '@/foundation/format/checks';
import { fetchClientById } from '@/people/fetchClientById';

export interface Recipient {
  /** The name and role, as in "Ann Lee (Client)". Absent for an address that the user has typed. */
  name?: string;
  email: string;
  checked: boolean;
}

/** The order's people with an e-mail address, from the phone's database. Empty for an order that is not there. */
export async function readRecipients(orderUUID: string): Promise<Recipient[]> {
  const [order] = await fetchOrderById(orderUUID);
  const roles = [
    ['Client', order?.client, fetchClientById],
    ["Buyer's Agent", order?.buyersAgent, fetchAgentById],
    ["Seller's Agent", order?.sellersAgent, fetchAgentById],
  ] as const;
  const found = await Promise.all(
    roles.map(async ([role, uuid, fetchPerson]) => {
      const [person] = uuid ? await fetchPerson(String(uuid)) : [];
      const name = person?.display || [person?.first, person?.last].filter(Boolean).join(' ');
      return person?.email ? [{ name: `${name} (${role})`, email: person.email, checked: false }] : [];
    }),
  );
  return found.flat();
}

/** Rows that share an address are ticked through the first of them, so that it is sent once. */
export function toggleRecipient(list: readonly Recipient[], email: string): Recipient[] {
  const first = list.find((entry) => entry.email === email);
  return list.map((entry) => (entry === first ? { ...entry, checked: !entry.checked } : entry));
}

export const isListed = (list: readonly Recipient[], typed: string): boolean =>
  list.some(({ email }) => email.toLowerCase() === typed.toLowerCase());

/** The list with the typed address added, or in place of `edited`. For an invalid address, the message to show. */
export function takeAddress(
  list: readonly Recipient[],
  typed: string,
  edited?: string,
): Recipient[] | string {
  if (!isValidEmail(typed)) return 'Incorrect email';
  if (isListed(list, typed)) return 'Email already exist';
  if (edited === undefined) return [...list, { email: typed.toLowerCase(), checked: true }];
  return list.map((entry) => (entry.email === edited ? { ...entry, email: typed } : entry));
}

/** The ticked addresses, or the message to show when nothing can be sent. */
export function tickedAddresses(list: readonly Recipient[]): string[] | string {
  const emails = list.filter(({ checked }) => checked).map(({ email }) => email);
  const invalid = emails.find((email) => !isValidEmail(email));
  if (emails.length === 0) return 'Please select a recipient';
  return invalid === undefined ? emails : `Invalid Email ${invalid}`;
}
