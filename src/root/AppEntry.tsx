import {
  type LinkingOptions,
  NavigationContainer,
  type NavigationState,
  type ParamListBase,
  type PathConfigMap,
  useNavigationContainerRef,
} from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useEffect, useRef } from 'react';
import { LoadingOverlay } from '@/components/LoadingOverlay';
import { getData } from '@/foundation/keyValueStorage';
import { logInfo } from '@/foundation/logger';
import { USER_NAME } from '@/foundation/storageKeys';
import { settings } from '@/platform/settings';
import { analytics, followNavigation, MonitoringProvider, monitoring } from '@/platform/telemetry';
import type { MonitoringConfig } from '@/platform/telemetry/types';
import { useCompanyKeys, useLoaderState, useLoggedInUser, useSession } from '@/store/selectors';
import { ComingPage } from './ComingPage';
import { launchRoutes, logInRoutes, type Route, signedInRoutes } from './routes';
import { isSignedIn } from './signedIn';

const monitoringConfig: MonitoringConfig = {
  clientToken: settings.monitoringClientToken,
  applicationId: settings.monitoringApplicationId,
  environment: 'mobile',
  trackInteractions: true,
  trackResources: true,
  trackErrors: true,
  longTaskMs: 100,
  sampleRate: 100,
};

interface Root {
  routes: readonly Route[];
  linking: LinkingOptions<ParamListBase>;
  /** Whether each screen shown is told to the analytics. */
  countsScreens: boolean;
}

/** The first page has the address "/", all others lie below "/app/": the web build keeps these for use offline. */
const addresses = (names: readonly string[]) =>
  Object.fromEntries(names.map((name, place) => [name, place === 0 ? '' : `app/${name}`]));

const screensOf = (routes: readonly Route[]) => {
  const screens: Record<string, unknown> = addresses(routes.map(({ route }) => route));
  for (const { route, inside } of routes) if (inside) screens[route] = { screens: addresses(inside) };
  return screens as PathConfigMap<ParamListBase>;
};

const rootOf = (routes: readonly Route[], countsScreens: boolean): Root => ({
  routes,
  countsScreens,
  linking: { prefixes: [], config: { initialRouteName: routes[0]?.route, screens: screensOf(routes) } },
});

const roots = {
  signedIn: rootOf(signedInRoutes, false),
  logIn: rootOf(logInRoutes, true),
  launch: rootOf(launchRoutes, true),
};

/** Opens the app where the user stands: signed in, with a known company, or new. */
export function AppEntry() {
  const session = useSession();
  const loggedInUser = useLoggedInUser();
  const { available } = useCompanyKeys();
  useMonitoredUser();
  const name = isSignedIn({ session, loggedInUser }) ? 'signedIn' : available.length > 0 ? 'logIn' : 'launch';
  return (
    <MonitoringProvider config={monitoringConfig}>
      <NavigationRoot key={name} {...roots[name]} />
      <LoadingOverlay loading={useLoaderState()} />
    </MonitoringProvider>
  );
}

const { Navigator, Screen } = createNativeStackNavigator();

function NavigationRoot({ routes, linking, countsScreens }: Root) {
  const container = useNavigationContainerRef<ParamListBase>();
  const shown = useRef('');
  const follow = (state?: NavigationState) => {
    followNavigation(state);
    const screen = container.getCurrentRoute()?.name ?? '';
    if (!countsScreens || screen === shown.current) return;
    logInfo(screen, 'screen name: ');
    analytics.screen({ screen_name: screen, screen_class: screen });
    shown.current = screen;
  };
  return (
    <NavigationContainer
      ref={container}
      linking={linking}
      documentTitle={{ formatter: () => 'QAV' }}
      onReady={() => {
        shown.current = container.getCurrentRoute()?.name ?? '';
        followNavigation(container.getRootState());
      }}
      onStateChange={follow}
    >
      <Navigator screenOptions={{ headerShown: false }}>
        {routes.map(({ route, screen, coming = '', options }) =>
          screen ? (
            <Screen key={route} name={route} getComponent={screen} options={options} />
          ) : (
            <Screen key={route} name={route} options={options}>
              {() => <ComingPage title={coming} />}
            </Screen>
          ),
        )}
      </Navigator>
    </NavigationContainer>
  );
}

function useMonitoredUser() {
  const { id } = useLoggedInUser();
  const { selected } = useCompanyKeys();
  useEffect(() => {
    if (!id) return;
    void getData(USER_NAME).then((name) => monitoring.setUser({ id, name: name ?? '', ck: selected ?? '' }));
  }, [id, selected]);
  useEffect(() => monitoring.stop, []);
}
