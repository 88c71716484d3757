import { YES } from '@/foundation/constants/appConstants';
import { isValidEmail } from '@/foundation/format/checks';
import { isValidPhone } from '@/foundation/format/phones';
import type { AgentEntry, OrderFilledData } from '@/orders/drafts/drafts';
import type { PersonDetails } from '@/orders/requests/orderBody';
import type { Person } from '@/store/records';

/** A client or an agent, with the same field names for both. The draft has its own names for each. */
export interface ContactFields {
  id: string;
  first: string;
  last: string;
  email: string;
  mobilePhone: string;
  sendSMS: boolean;
  /** Only of somebody without other names. */
  display?: string;
}

type StoredContact = { [Field in Exclude<keyof ContactFields, 'sendSMS'>]?: string | null } & {
  sendSMS?: unknown;
};

/** In the draft of an edit a client's `sendSMS` is "Yes" or "No". */
export const contactOf = ({
  id,
  first,
  last,
  email,
  mobilePhone,
  sendSMS,
  display,
}: StoredContact): ContactFields => ({
  id: id ?? '',
  first: first ?? '',
  last: last ?? '',
  email: email ?? '',
  mobilePhone: mobilePhone ?? '',
  sendSMS: sendSMS === true || sendSMS === 1 || sendSMS === YES,
  ...(!(first || last) && display && { display }),
});

export const NOBODY: ContactFields = contactOf({ sendSMS: true });

export const isSomebody = ({ id, first, last }: ContactFields): boolean => Boolean(id || first || last);

/** Whether the form can be saved; `stored` is what it opened with. */
export const isValidContact = (
  { first, last, email, mobilePhone }: ContactFields,
  stored: ContactFields,
): boolean =>
  Boolean(first.trim() && last.trim()) &&
  isValidEmail(email) &&
  isValidPhone(mobilePhone, stored.mobilePhone);

/** If the draft has only a person's id, the other fields come from the phone's list. */
export function completed(contact: ContactFields, people: readonly Person[]): ContactFields {
  if (!contact.id || contact.first || contact.last) return contact;
  const known = people.find(({ id }) => id === contact.id);
  return known ? contactOf(known) : contact;
}

type FormEntry = PersonDetails & { isTypedIn?: boolean };

/** What a person can be in an order: its client or one of its agents. */
export interface Role {
  heading: string;
  addLabel: string;
  /** What the list holds. */
  kind: 'clients' | 'agents';
  sheetTitle: string;
  read(order: OrderFilledData): ContactFields;
  /** The draft's own record, with the fields that only the New Inspection form sets. */
  entry(order: OrderFilledData): FormEntry;
  write(order: OrderFilledData, contact: ContactFields & FormEntry): Partial<OrderFilledData>;
  /** What the draft gets for a person chosen from the list. */
  chosen(person: Person): ContactFields;
}

type Id = string | null | undefined;
/** Who is taken off the order and chosen again is as the phone's list has him, which may be older than at the order's start. */
const withoutRemoved = ({ STARTED_FOR }: OrderFilledData, before: Id, ...now: Id[]) =>
  !now.includes(before) && before === STARTED_FOR?.id ? { STARTED_FOR: undefined } : {};

/**
 * The agents, of whom one side is entered anew. One agent may stand on both sides: then both must say the same of him,
 * since the office keeps what it reads last. An agent chosen from the list comes without texts.
 */
function withAgent(agents: OrderFilledData['AGENT_INFO'], side: 'buyer' | 'seller', entry: AgentEntry) {
  const other = side === 'buyer' ? 'seller' : 'buyer';
  const known = entry.id && agents[other]?.id === entry.id ? agents[other] : undefined;
  const entered = known && !isSomebody(contactOf({ ...entry, id: '' })) ? known : entry;
  return { ...agents, [side]: entered, ...(known && { [other]: entered }) };
}

const agent = (side: 'buyer' | 'seller', whose: string): Role => ({
  heading: `${whose} agent`,
  addLabel: 'Add an agent',
  kind: 'agents',
  sheetTitle: `Add ${whose} Agent`,
  read: ({ AGENT_INFO: { [side]: stored } }) => contactOf({ ...stored, mobilePhone: stored?.phone }),
  entry: ({ AGENT_INFO }) => AGENT_INFO[side] ?? {},
  write(order, { mobilePhone: phone, ...rest }) {
    const agents = withAgent(order.AGENT_INFO, side, { ...rest, phone });
    return {
      // he may have been moved to the other side
      ...withoutRemoved(order, order.AGENT_INFO[side]?.id, agents.buyer?.id, agents.seller?.id),
      AGENT_INFO: { ...agents, addAgentToInspection: YES },
    };
  },
  // The office overwrites an agent with what the order holds. With only the id and the agent's own flag nothing
  // changes.
  chosen: ({ id, sendSMS }) => contactOf({ id, sendSMS }),
});

export const roles = {
  client: {
    heading: 'Client',
    addLabel: 'Add client',
    kind: 'clients',
    sheetTitle: 'Add Client',
    read: ({ CUSTOMER_INFO }) => contactOf(CUSTOMER_INFO),
    entry: ({ CUSTOMER_INFO }) => CUSTOMER_INFO,
    write: (order, CUSTOMER_INFO) => ({
      ...withoutRemoved(order, order.CUSTOMER_INFO.id, CUSTOMER_INFO.id),
      CUSTOMER_INFO,
    }),
    chosen: contactOf,
  },
  buyer: agent('buyer', "Buyer's"),
  seller: agent('seller', "Seller's"),
} satisfies Record<string, Role>;
