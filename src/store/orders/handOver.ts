import { YES } from '@/foundation/constants/appConstants';
import { AGENT_INFO, CUSTOMER_INFO } from '@/foundation/constants/stepKeys';
import { logError } from '@/foundation/logger';
import { getData, getObjectData, removeSetItem } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import type { AppThunk } from '@/store/thunks';
import { createOrder } from './draftSlices';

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

function toRecord({ uuid, name = '', email, phone }: FoundPerson): PersonRecord {
  const [first, ...rest] = name.split(' ');
  return { id: uuid, first, last: rest.join(' '), email, mobilePhone: phone, sendSMS: 'No' };
}

const asClient = ({ id, first, last, email = '', mobilePhone = '', sendSMS }: PersonRecord) =>
  createOrder({ orderStep: CUSTOMER_INFO, data: { id, first, last, email, mobilePhone, sendSMS } });

const asAgent =
  (side: 'buyer' | 'seller') =>
  ({ id = '', first, last, email = '', mobilePhone: phone = '' }: PersonRecord) =>
    createOrder({
      orderStep: AGENT_INFO,
      data: { addAgentToInspection: YES, [side]: { id, first, last, email, phone, sendSMS: true } },
    });

/** Where a person waits for whom a new order was begun on another page. The first that holds one counts. */
const places = [
  { key: keys.CLIENT_DATA, isFound: true, enter: asClient },
  { key: keys.CLIENT_DATA_ORIGINAL_FORMAT, enter: asClient },
  { key: keys.BUYER_AGENT_DATA, isFound: true, enter: asAgent('buyer') },
  { key: keys.SELLER_AGENT_DATA, isFound: true, enter: asAgent('seller') },
  { key: keys.BUYER_AGENT_DATA_ORIGINAL_FORMAT, enter: asAgent('buyer') },
  { key: keys.SELLER_AGENT_DATA_ORIGINAL_FORMAT, enter: asAgent('seller') },
] as const;

/** Whether a new order has been begun for somebody. */
export const isHandOverWaiting = async (): Promise<boolean> =>
  (await Promise.all(places.map(({ key }) => getData(key)))).some(Boolean);

/** Puts the waiting person into the new order, once, and tells whether there was one. */
export const takeHandOver = (): AppThunk<Promise<boolean>> => async (dispatch) => {
  const people = await Promise.all(places.map(({ key }) => getObjectData<FoundPerson & PersonRecord>(key)));
  await Promise.all(places.map(({ key }) => removeSetItem(key))).catch((error) =>
    logError(`in takeHandOver: ${error}`),
  );
  const taken = places.findIndex((_, place) => people[place]);
  const [place, person] = [places[taken], people[taken]];
  if (!place || !person) return false;
  dispatch(place.enter('isFound' in place ? toRecord(person) : person));
  return true;
};
