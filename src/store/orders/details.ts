import type { UnknownAction } from 'redux';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { getEventDetail, getRadonDetail, getRadonDetailWithAddress } from '@/calendar/events/eventRequests';
import { isNewerOnPhone } from '@/calendar/events/waitingEvents';
import { toLocalCalendarEvent } from '@/calendar/localCalendarEvents';
import { fetchEventById } from '@/database/tables/eventTable';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import { getObjectData } from '@/foundation/storage/keyValueStorage';
import { USE_CACHE_DATA } from '@/foundation/storage/storageKeys';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import {
  fetchAnyUserInspectionDetails,
  fetchAnyUserInspectionDetailsLive,
  fetchPacDetail,
} from '@/orders/requests/orderDetailRequests';
import {
  type AgentDetailsRecord,
  type ClientDetailsRecord,
  fetchClient,
  getAgent,
} from '@/people/personRequests';
import {
  type CacheState,
  createInspectionCache,
  createInspectionPACCache,
  createOtherEventCache,
  createRadonCache,
} from '@/store/calendar/cacheSlice';
import { newestLoad } from '@/store/newestLoad';
import * as slices from '@/store/slices';
import type { AppThunk } from '@/store/thunks';

/** Loads a record for a detail screen and tells whether it is there. */
export type DetailLoad = AppThunk<Promise<boolean>>;

interface Detail<Found> {
  name: string;
  find: (uuid: string, cached: CacheState['cachedData']) => Promise<Found | undefined>;
  /** Puts it into its slice. When nothing is found the slice keeps what a screen may still show. */
  show: (found: Found) => UnknownAction;
  remember?: (found: Found) => UnknownAction | undefined;
}

/** None of these waits for the connection: offline each finds what the phone has, or nothing. */
function detail<Found>({ name, find, show, remember }: Detail<Found>) {
  const begin = newestLoad();
  return (uuid: string): DetailLoad =>
    async (dispatch, getState) => {
      const isNewest = begin(getState);
      let found: Found | undefined;
      try {
        found = await find(uuid, getState().cacheData.cachedData);
      } catch (error) {
        logError(`in ${name}: ${error}`);
      }
      const kept = found && remember?.(found);
      if (kept) dispatch(kept);
      if (found && isNewest()) dispatch(show(found));
      return Boolean(found);
    };
}

/** Not even tries while the office can't be reached. */
const office =
  <Found>(request: (uuid: string) => Promise<Found | undefined>) =>
  async (uuid: string) =>
    isOnline() ? request(uuid) : undefined;

/** With `USE_CACHE_DATA` false, which a device that saves power sets, the cache is used offline only. */
const usesCache = async () => !isOnline() || (await getObjectData(USE_CACHE_DATA)) !== false;

const orderFromOffice = office((uuid) => fetchAnyUserInspectionDetailsLive(uuid));

/** On a poor line an order opens without them. */
const NAMES_LIMIT_MS = 2000;
const namesFromOffice = office((uuid) =>
  fetchAnyUserInspectionDetailsLive(uuid, { signal: AbortSignal.timeout(NAMES_LIMIT_MS) }),
);

/** The phone has only its own branch's types, and no clients without a first name: the office names them. */
async function orderFromPhone(uuid: string): Promise<InspectionDetail | undefined> {
  const order = await fetchAnyUserInspectionDetails(uuid);
  const [row] = order ? await fetchOrderById(uuid) : [];
  const lacksType = row?.orderTypeId && !order?.orderTypeName;
  const lacksFoundation = row?.foundationTypeId && !order?.foundationType.id;
  const lacksClient = order?.clientUUID && !order.client;
  if (!order || !(lacksType || lacksFoundation || lacksClient)) return order;
  const named = await namesFromOffice(uuid);
  // another one there may be the client before a change that waits
  const client = lacksClient && named?.client?.id === order.clientUUID && named?.client;
  return {
    ...order,
    ...(lacksType && named && { orderType: named.orderType, orderTypeName: named.orderTypeName }),
    ...(lacksFoundation && named && { foundationType: named.foundationType }),
    ...(client && { client, clientDisplayName: client.display }),
  };
}

export const fetchInspectionDetailByUUID = detail({
  name: 'fetchInspectionDetailByUUID',
  find: async (uuid) => (await orderFromPhone(uuid)) ?? orderFromOffice(uuid),
  show: slices.onFetchInspectionDetailById,
  remember: createInspectionCache,
});

const pacFromOffice = office(fetchPacDetail);
const loadPacDetails = detail({
  name: 'fetchPacDetails',
  find: async (uuid, { CACHE_INSPECTION_PAC: cached }) =>
    ((await usesCache()) && cached[uuid]) || pacFromOffice(uuid),
  show: slices.onFetchPacDetail,
  remember: createInspectionPACCache,
});
export const fetchPacDetails =
  (orderUUID: string): DetailLoad =>
  (dispatch, getState) => {
    // an order must not show, even for a moment, how another one is paid
    if (getState().pacDetail.data?.id !== orderUUID) dispatch(slices.onFetchPacDetail(undefined));
    return dispatch(loadPacDetails(orderUUID));
  };

/** What is arranged for the appointment may be missing. */
const radonFromOffice = office(async (uuid) => {
  const event = await getRadonDetailWithAddress(uuid);
  if (!event?.intId) return event;
  const [otherInfo] = await getRadonDetail(event.intId).catch(() => []);
  return { ...event, otherInfo };
});

export const fetchRadonDetail = detail({
  name: 'fetchRadonDetail',
  find: async (uuid, { CACHE_RADON: cached }) =>
    ((await usesCache()) && cached[uuid]) || radonFromOffice(uuid),
  show: slices.onFetchRadonDetail,
  // one without it is asked for again: the answer may have been lost
  remember: (radon) => (radon.otherInfo ? createRadonCache(radon) : undefined),
});

const eventFromOffice = office((uuid) =>
  getEventDetail(uuid).catch((error) => {
    // the phone's copy is for a missing answer, not for a refusal
    if (error instanceof OfficeRequestError && error.status && error.status < 500) throw error;
    return undefined;
  }),
);
async function eventFromPhone(uuid: string): Promise<CalendarEvent | undefined> {
  const [row] = await fetchEventById(uuid);
  return row && toLocalCalendarEvent(row);
}

export const fetchOtherEventDetail = detail({
  name: 'fetchOtherEventDetail',
  find: async (uuid) =>
    ((await isNewerOnPhone(uuid)) ? undefined : await eventFromOffice(uuid)) ?? eventFromPhone(uuid),
  show: slices.onFetchOtherEventDetail,
  remember: createOtherEventCache,
});

export const fetchAgentDetails = detail<AgentDetailsRecord>({
  name: 'fetchAgentDetails',
  find: office(getAgent),
  show: slices.onFetchAgentDetail,
});

export const fetchClientDetails = detail<ClientDetailsRecord>({
  name: 'fetchClientDetails',
  find: office(fetchClient),
  show: slices.onFetchClientDetail,
});
