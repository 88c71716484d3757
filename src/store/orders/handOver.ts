import { fetchAgentById } from '@/database/tables/agentTable';
import { fetchLocalClientById } from '@/database/tables/clientTable';
import { YES } from '@/foundation/constants/appConstants';
import { AGENT_INFO, CUSTOMER_INFO } from '@/foundation/constants/stepKeys';
import { logError } from '@/foundation/logger';
import { getData, getObjectData, removeSetItem } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { createOrder } from '@/store/orders/drafts/draftSlices';
import type { Person } from '@/store/records';
import { mayCreateInspections } from '@/store/session/rights';
import type { AppThunk } from '@/store/thunks';

/** A person as the people search lists them. */
interface FoundPerson {
  uuid?: string;
  name?: string;
  email?: string;
  phone?: string;
}

interface PersonRecord {
  id?: string;
  first?: string;
  last?: string;
  email?: string;
  mobilePhone?: string;
  sendSMS?: boolean | string;
}

type FindOnPhone = (uuid: string) => Promise<Pick<Person, 'first' | 'last' | 'sendSMS'>[]>;

/**
 * The office takes over what an order says of a person, and a row of the search has neither the two names nor the
 * flag for text messages. The phone's row has them; without it the flag is left unsaid.
 */
async function toRecord({ uuid, name, email, phone }: FoundPerson, find: FindOnPhone): Promise<PersonRecord> {
  const [known] = uuid ? await find(uuid).catch(() => []) : [];
  const [first, ...rest] = (name ?? '').split(' ');
  const named = known
    ? { first: known.first ?? '', last: known.last ?? '', sendSMS: Boolean(known.sendSMS) }
    : { first, last: rest.join(' ') };
  return { id: uuid, email, mobilePhone: phone, ...named };
}

const asClient = ({ id, first, last, email = '', mobilePhone = '', sendSMS }: PersonRecord) =>
  createOrder({ orderStep: CUSTOMER_INFO, data: { id, first, last, email, mobilePhone, sendSMS } });

const asAgent =
  (side: 'buyer' | 'seller') =>
  ({ id = '', first, last, email = '', mobilePhone: phone = '', sendSMS: flag }: PersonRecord) =>
    createOrder({
      orderStep: AGENT_INFO,
      data: {
        addAgentToInspection: YES,
        [side]: { id, first, last, email, phone, sendSMS: typeof flag === 'string' ? flag === YES : flag },
      },
    });

/** The keys under which another page stores the client or agent of a new order. The first that is set counts. */
const places = [
  { key: keys.CLIENT_DATA, find: fetchLocalClientById, enter: asClient },
  { key: keys.CLIENT_DATA_ORIGINAL_FORMAT, enter: asClient },
  { key: keys.BUYER_AGENT_DATA, find: fetchAgentById, enter: asAgent('buyer') },
  { key: keys.SELLER_AGENT_DATA, find: fetchAgentById, enter: asAgent('seller') },
  { key: keys.BUYER_AGENT_DATA_ORIGINAL_FORMAT, enter: asAgent('buyer') },
  { key: keys.SELLER_AGENT_DATA_ORIGINAL_FORMAT, enter: asAgent('seller') },
] as const;

/** Whether another page has begun a new order for a client or agent. */
export const isHandOverWaiting = async (): Promise<boolean> =>
  (await Promise.all(places.map(({ key }) => getData(key)))).some(Boolean);

/** Puts the waiting person into the new order, once, and tells whether it did. Without the right to book, the person is dropped. */
export const takeHandOver = (): AppThunk<Promise<boolean>> => async (dispatch) => {
  const people = await Promise.all(places.map(({ key }) => getObjectData<FoundPerson & PersonRecord>(key)));
  await Promise.all(places.map(({ key }) => removeSetItem(key))).catch((error) =>
    logError(`in takeHandOver: ${error}`),
  );
  const taken = places.findIndex((_, index) => people[index]);
  const [entry, person] = [places[taken], people[taken]];
  if (!entry || !person || !dispatch(mayCreateInspections())) return false;
  dispatch(entry.enter('find' in entry ? await toRecord(person, entry.find) : person));
  return true;
};
