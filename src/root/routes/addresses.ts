import { getPathFromState, type LinkingOptions, type ParamListBase } from '@react-navigation/native';
import { BOTTOM_TABS, LANDING, LAUNCH, LAUNCH_SCREEN, LOG_IN } from '@/foundation/constants/routeNames';
import { menuPages, tabs } from './homeRoutes';
import type { Route } from './RouteStack';

type Screens = NonNullable<LinkingOptions<ParamListBase>['config']>['screens'];

const BELOW = '/app/';

/** A page of the home screens: its first screen has the page's own address. */
const page = ({ route, stack }: Route, path = `app/${route}`) => ({
  [route]: { path, screens: stack?.[0] && { [stack[0].route]: '' } },
});

const homeTabs = Object.assign({}, ...tabs.map((tab, place) => page(tab, place === 0 ? '' : undefined)));
const menu = Object.assign({}, ...menuPages.map((row) => page(row)));

/**
 * A reload opens only what has its address here. What lay on top ends: it began with data that only the running
 * app held. All addresses but "/" lie below "/app/": the web build keeps these for use offline.
 */
const linking = (screens: object): LinkingOptions<ParamListBase> => ({
  prefixes: [],
  config: { screens: screens as Screens },
  getPathFromState(state, options) {
    const [path = '/'] = getPathFromState(state, options).split('?');
    return path === '/' || path.startsWith(BELOW) ? path : BELOW + path.slice(1);
  },
});

/** The web addresses of each root. */
export const addresses = {
  signedIn: linking({
    [LANDING]: { path: '', screens: { [BOTTOM_TABS]: { path: '', screens: homeTabs }, ...menu } },
  }),
  logIn: linking({ [LOG_IN]: '' }),
  launch: linking({ [LAUNCH]: { path: '', screens: { [LAUNCH_SCREEN]: '' } } }),
};
