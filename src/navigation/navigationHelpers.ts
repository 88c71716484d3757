import type { ParamListBase } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import type { UnknownAction } from 'redux';
import { displayLoader } from '@/foundation/actions';
import * as routes from '@/foundation/constants/routeNames';
import { dayjs } from '@/foundation/format/dates';
import type { RadonFilledData } from '@/orders/drafts/drafts';
import type { PersonRecord } from '@/people/personRequests';
import { appFeedbackOrderViewed } from '@/session/appFeedback';
import { newestLoad } from '@/store/newestLoad';
import * as details from '@/store/orders/details';
import { createOrderClear, createRadonClear } from '@/store/orders/drafts/draftSlices';
import { preloadOrderExtras } from '@/store/orders/orderExtras';
import { onFetchAgentDetail, onFetchClientDetail } from '@/store/slices';
import type { AppDispatch, AppThunk } from '@/store/thunks';
import { showRoute } from './showRoute';
import { tellUnableToLoad } from './tellUnableToLoad';

type StackNavigation = NativeStackNavigationProp<ParamListBase>;
type Navigation = Pick<StackNavigation, 'navigate'>;

interface Opening {
  /** As the alert names it when it can't be loaded. */
  what: string;
  loads: details.DetailLoad[];
  open: (dispatch: AppDispatch) => void;
  /** Fills the slice when loading fails; the screen then opens all the same. */
  fallback?: UnknownAction;
  /** Lets a menu close first. */
  delayMs?: number;
}

/** The first that finds nothing ends it, so that the screen below keeps what it shows. */
async function inTurn(loads: details.DetailLoad[], dispatch: AppDispatch): Promise<boolean> {
  for (const load of loads) if (!(await dispatch(load))) return false;
  return true;
}

const begin = newestLoad();

/**
 * The one way to a detail screen: under the loader it brings the records into their slices, then the screen
 * opens. The loader goes away however that ends; a newer opening takes the place of one under way.
 */
const openWith =
  ({ what, loads, open, fallback, delayMs }: Opening): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const isNewest = begin(getState);
    let isLoaded = false;
    dispatch(displayLoader(true));
    try {
      isLoaded = await inTurn(loads, dispatch);
    } finally {
      if (isNewest()) dispatch(displayLoader(false));
    }
    if (!isNewest()) return;
    if (!isLoaded) {
      if (!fallback) return tellUnableToLoad(what);
      dispatch(fallback);
    }
    if (delayMs) await new Promise((resolve) => setTimeout(resolve, delayMs));
    if (isNewest()) open(dispatch);
  };

const MENU_CLOSES_MS = 500;

interface InspectionRoute {
  orderUUID: string;
  orderIntId: number;
  isScheduled: boolean;
  isFuture: boolean;
  backScreen?: string;
}

export const navigateToInspection = (navigation: Navigation, params: InspectionRoute) =>
  openWith({
    what: 'the inspection',
    loads: [details.fetchInspectionDetailByUUID(params.orderUUID), preloadOrderExtras()],
    open(dispatch) {
      void appFeedbackOrderViewed();
      // only the office knows it: the screen does not wait for that
      void dispatch(details.fetchPacDetails(params.orderUUID));
      showRoute(navigation, routes.INSPECTION_DETAILS, params);
      // what is started from the details begins empty
      dispatch(createOrderClear());
      dispatch(createRadonClear());
    },
  });

/** The details of an order that was just saved, of which the caller knows only the UUID. */
export const openSavedOrder =
  (navigation: Navigation, orderUUID: string, backScreen?: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    await dispatch(details.fetchInspectionDetailByUUID(orderUUID));
    const order = getState().inspectionDetailById.data;
    if (order?.id !== orderUUID) return tellUnableToLoad('the inspection');
    const { orderId: orderIntId, scheduledDate, date } = order;
    const isFuture = dayjs(date).isAfter(dayjs());
    await dispatch(
      navigateToInspection(navigation, {
        orderUUID,
        orderIntId,
        isScheduled: Boolean(scheduledDate),
        isFuture,
        backScreen,
      }),
    );
  };

interface EventRoute {
  /** UUID of the event, in spite of its name. */
  orderId: string;
  /** Integer id of the event. */
  id: number;
  screenName: string;
  backScreen?: string;
}

interface RadonRoute extends EventRoute {
  /** Of the radon order. */
  orderUUID: string;
  isFuture: boolean;
  isKnownRadon: boolean;
}

export const navigateToRadon = (navigation: Navigation, params: RadonRoute) =>
  openWith({
    what: 'the radon',
    loads: [details.fetchRadonDetail(params.orderId), details.fetchInspectionDetailByUUID(params.orderUUID)],
    open() {
      void appFeedbackOrderViewed();
      showRoute(navigation, routes.RADON_DETAILS, { ...params, intId: params.id });
    },
  });

/** The details of the radon visit whose edit ends. */
export const returnToRadon =
  (
    navigation: Navigation,
    visit: RadonFilledData['RADON_REDIRECT_DETAIL'],
    backScreen = '',
  ): AppThunk<Promise<void>> =>
  async (dispatch) => {
    if (!visit?.orderId || !visit.radonOrderUUID) return;
    await dispatch(
      navigateToRadon(navigation, {
        orderId: visit.orderId,
        id: visit.intId ?? visit.id ?? 0,
        orderUUID: visit.radonOrderUUID,
        isFuture: Boolean(visit.isFuture),
        isKnownRadon: Boolean(visit.isKnownRadon),
        screenName: routes.RADON_DETAILS,
        backScreen,
      }),
    );
  };

export const navigateToAncillaryService = (navigation: Navigation, params: EventRoute) =>
  openWith({
    what: 'the ancillary service',
    loads: [details.fetchOtherEventDetail(params.orderId)],
    delayMs: MENU_CLOSES_MS,
    open: () => showRoute(navigation, params.screenName, { ...params, intId: params.id }),
  });

export const navigateToOtherEvent = (navigation: Navigation, params: EventRoute & { isFuture: boolean }) =>
  openWith({
    what: 'the event',
    loads: [details.fetchOtherEventDetail(params.orderId)],
    open: () => showRoute(navigation, params.screenName, { ...params, intId: params.id }),
  });

const people = {
  agent: { load: details.fetchAgentDetails, show: onFetchAgentDetail, param: 'agentUUID' },
  client: { load: details.fetchClientDetails, show: onFetchClientDetail, param: 'clientUUID' },
};

/** Always a page on top: `navigate` would go back to another person's, who is open further below. */
const toPerson =
  (person: keyof typeof people, route: string) => (navigation: Pick<StackNavigation, 'push'>, uuid: string) =>
    openWith({
      what: `the ${person}`,
      loads: [people[person].load(uuid)],
      delayMs: MENU_CLOSES_MS,
      open: () => navigation.push(route, { [people[person].param]: uuid }),
    });

export const navigateToAgentScreen = toPerson('agent', routes.AGENT_SCREEN);
export const navigateToClientScreen = toPerson('client', routes.CLIENT_SCREEN);

/** After a form was saved. `saved` shows when the reload fails; with `replace` the view takes the form's place. */
const toSavedPerson =
  (person: keyof typeof people, route: string) =>
  (navigation: Pick<StackNavigation, 'navigate' | 'replace'>, saved: PersonRecord, replace = false) =>
    openWith({
      what: `the ${person}`,
      loads: [people[person].load(saved.id)],
      fallback: people[person].show(saved),
      open() {
        const params = { [people[person].param]: saved.id };
        if (replace) navigation.replace(route, params);
        else showRoute(navigation, route, params);
      },
    });

export const navigateToAgentView = toSavedPerson('agent', routes.AGENT_VIEW_SCREEN);
export const navigateToClientView = toSavedPerson('client', routes.CLIENT_VIEW_SCREEN);
