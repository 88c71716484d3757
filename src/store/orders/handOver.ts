import { YES } from '@/foundation/constants/appConstants';
import { AGENT_INFO, CUSTOMER_INFO } from '@/foundation/constants/stepKeys';
import { logError } from '@/foundation/logger';
import { getData, getObjectData, removeSetItem } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { saidOf } from '@/orders/offline/sharedPeople';
import { allWaitingOrders } from '@/orders/offline/waitingOrder';
import { fetchClientById } from '@/people/fetchClientById';
import { type PersonData, valuesOf } from '@/people/personValues';
import { readStoredPerson } from '@/people/storedPerson';
import { createOrder } from '@/store/orders/drafts/draftSlices';
import { mayCreateInspections } from '@/store/session/rights';
import type { AppThunk } from '@/store/thunks';
import { underLoader } from '@/store/underLoader';

/** A person as the people search lists them. */
interface FoundPerson {
  uuid?: string;
  name?: string;
  email?: string;
  phone?: string;
}

type Read = (typeof readStoredPerson)['clients'];

/** The loader lies over the page meanwhile, so that nobody else is entered. */
const READ_LIMIT_MS = 2000;

/**
 * A row of the search has neither the two names nor the flag for text messages, and its phone may be a landline. The
 * office's record has all of it, and the phone's row the names and the flag.
 */
async function recordOf({ uuid: id = '', name, email, phone }: FoundPerson, read: Read): Promise<PersonData> {
  const found = { id, display: name, email, mobilePhone: phone };
  const stored = await read(id, { signal: AbortSignal.timeout(READ_LIMIT_MS) }).catch(() => undefined);
  const record = stored?.record;
  if (record?.id !== id) return found;
  const { first, last, sendSMS } = record;
  return stored?.isFromOffice ? record : { ...found, first, last, sendSMS };
}

/** What the draft shows of a person. A company may have only one name, which the form takes as two. */
function shownOf(person: PersonData) {
  const { first, last, display, email, mobilePhone, sendSMS } = valuesOf(person);
  const [word, ...words] = (display || last).split(' ');
  const names = first ? { first, last } : { first: word, last: words.join(' ') };
  // without a flag the office keeps its own
  return {
    id: person.id,
    ...names,
    email,
    mobilePhone,
    sendSMS: person.sendSMS == null ? undefined : sendSMS,
  };
}
type Shown = ReturnType<typeof shownOf>;

const asClient = (data: Shown) => createOrder({ orderStep: CUSTOMER_INFO, data });

const asAgent =
  (side: 'buyer' | 'seller') =>
  ({ mobilePhone: phone, ...rest }: Shown) =>
    createOrder({
      orderStep: AGENT_INFO,
      data: { addAgentToInspection: YES, [side]: { ...rest, phone } },
    });

/** The keys under which another page stores the client or agent of a new order. The first that is set counts. */
const places = [
  { key: keys.CLIENT_DATA, read: readStoredPerson.clients, enter: asClient },
  { key: keys.CLIENT_DATA_ORIGINAL_FORMAT, enter: asClient },
  { key: keys.BUYER_AGENT_DATA, read: readStoredPerson.agents, enter: asAgent('buyer') },
  { key: keys.SELLER_AGENT_DATA, read: readStoredPerson.agents, enter: asAgent('seller') },
  { key: keys.BUYER_AGENT_DATA_ORIGINAL_FORMAT, enter: asAgent('buyer') },
  { key: keys.SELLER_AGENT_DATA_ORIGINAL_FORMAT, enter: asAgent('seller') },
] as const;

/** Whether another page has begun a new order for a client or agent. */
export const isHandOverWaiting = async (): Promise<boolean> =>
  (await Promise.all(places.map(({ key }) => getData(key)))).some(Boolean);

/** Puts the waiting person into the new order, once, and tells whether it did. Without the right to book, the person is dropped. */
export const takeHandOver = (): AppThunk<Promise<boolean>> => async (dispatch) => {
  const people = await Promise.all(places.map(({ key }) => getObjectData<FoundPerson & PersonData>(key)));
  await Promise.all(places.map(({ key }) => removeSetItem(key))).catch((error) =>
    logError(`in takeHandOver: ${error}`),
  );
  const taken = places.findIndex((_, index) => people[index]);
  const [entry, person] = [places[taken], people[taken]];
  if (!entry || !person || !dispatch(mayCreateInspections())) return false;
  const record = 'read' in entry ? await dispatch(underLoader(() => recordOf(person, entry.read))) : person;
  // what the user has changed of him in orders that are not sent yet
  const waiting = record.id ? saidOf(record.id, await allWaitingOrders().catch(() => [])) : {};
  const shown = shownOf({ ...record, ...waiting });
  dispatch(entry.enter(shown));
  dispatch(createOrder({ orderStep: 'STARTED_FOR', data: shown }));
  // so that an order that is booked offline shows its client
  if (entry.enter === asClient && shown.id) void fetchClientById(shown.id);
  return true;
};
