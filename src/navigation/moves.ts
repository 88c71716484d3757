import { CommonActions, DrawerActions, type ParamListBase, StackActions } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import * as routes from '@/foundation/constants/routeNames';
import { showRoute } from './showRoute';

export type Navigation = NativeStackNavigationProp<ParamListBase>;

/**
 * The pages inside the home screens, each with the way to it from the outside in. Several of their names stand
 * for more than one place, and a flow on top of the home screens does not see into them.
 */
const homePages: Record<string, readonly string[]> = {
  [routes.CALENDAR]: [routes.BOTTOM_TABS, routes.CALENDAR, routes.APPOINTMENTS_OVERVIEW],
  [routes.INSPECTION]: [routes.BOTTOM_TABS, routes.INSPECTION],
  [routes.PEOPLE]: [routes.BOTTOM_TABS, routes.PEOPLE],
  [routes.SETTINGS]: [routes.SETTINGS],
  [routes.SUPPORT]: [routes.SUPPORT],
  [routes.REAL_ESTATE_DASHBOARD]: [routes.REAL_ESTATE_DASHBOARD],
  [routes.SEND_SAMPLE_REPORT_FLOW]: [routes.SEND_SAMPLE_REPORT_FLOW],
  [routes.FEEDBACK]: [routes.FEEDBACK],
};

const outermost = (navigation: Navigation): Navigation => {
  const parent = navigation.getParent<Navigation>();
  return parent ? outermost(parent) : navigation;
};

/** The parameters that lead an outer route to a page inside it, and are that page's own in the end. */
const inside = ([screen, ...further]: readonly string[], params?: object): object | undefined =>
  screen === undefined ? params : { screen, pop: true, params: inside(further, params) };

/**
 * Shows a page. One that is already open below comes back, now with these parameters, and what lay on it ends.
 * "Landing" leads to the Home tab from inside the tabs, and from elsewhere to the home screens as they were left.
 */
export function moveTo(navigation: Navigation, route: string, params?: object): void {
  const way = homePages[route];
  if (way) outermost(navigation).navigate(routes.LANDING, inside(way, params), { pop: true });
  else showRoute(navigation, route, params);
}

/**
 * Opens a flow on its first page, also when an earlier run of it still lies below. `prepare` leaves there what the
 * flow takes over.
 */
export function openAnew(navigation: Navigation, route: string, prepare: () => void): void {
  const { routes: open, index } = outermost(navigation).getState();
  // A second tap on the same button finds it open, and what it left would wait for the next run.
  if (open[index]?.name === route) return;
  prepare();
  navigation.dispatch(StackActions.push(route));
}

/** Whether the calendar is open, also when a flow lies over it. */
export function isInCalendar(navigation: Navigation): boolean {
  type Route = ReturnType<Navigation['getState']>['routes'][number];
  let route: Route | undefined = outermost(navigation)
    .getState()
    .routes.find(({ name }) => name === routes.LANDING);
  while (route && route.name !== routes.CALENDAR)
    route = route.state?.routes[route.state.index ?? 0] as Route | undefined;
  return route !== undefined;
}

/** For what the last page of a flow opens: it takes the place of the flow. */
export const inPlaceOfFlow = (navigation: Navigation): Pick<Navigation, 'navigate'> => ({
  navigate: ((route: string, params?: object) =>
    navigation.getParent<Navigation>()?.replace(route, params)) as Navigation['navigate'],
});

/** Ends every flow and begins on the Home tab, as after the start of the app. */
export const startAfresh = (navigation: Navigation): void =>
  outermost(navigation).dispatch(CommonActions.reset({ index: 0, routes: [{ name: routes.LANDING }] }));

export const openMenu = (navigation: Navigation): void => navigation.dispatch(DrawerActions.openDrawer());

/** From the first page of a menu item. */
export function backToMenu(navigation: Navigation): void {
  navigation.goBack();
  openMenu(navigation);
}

/**
 * Makes a confirmation the only route of its stack, so that nothing stays below it that could be sent again.
 * The stack keeps its key, or the browser's history would keep the steps.
 */
export const showAlone = (navigation: Navigation, name: string, params?: object): void =>
  navigation.dispatch((state) =>
    CommonActions.reset({ ...state, index: 0, routes: [{ name, params }] } as typeof state),
  );
