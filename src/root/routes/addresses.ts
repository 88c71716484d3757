import { getPathFromState, type LinkingOptions, type ParamListBase } from '@react-navigation/native';
import { BOTTOM_TABS, LANDING, LAUNCH, LAUNCH_SCREEN, LOG_IN } from '@/foundation/constants/routeNames';
import { menuPages, tabs } from './homeRoutes';
import type { Route } from './RouteStack';

type Screens = NonNullable<LinkingOptions<ParamListBase>['config']>['screens'];

const BELOW = '/app/';

/** A tab or menu page. The first screen of its stack has the same address as the page itself. */
const page = ({ route, stack }: Route, path = `app/${route}`) => ({
  [route]: { path, screens: stack?.[0] && { [stack[0].route]: '' } },
});

const homeTabs = Object.assign({}, ...tabs.map((tab, index) => page(tab, index === 0 ? '' : undefined)));
const menu = Object.assign({}, ...menuPages.map((row) => page(row)));

/**
 * A reload opens only pages that have an address here. Pages over them are closed, since they need data that only the
 * running app has. All addresses but "/" begin with "/app/", for which the service worker answers offline.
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
