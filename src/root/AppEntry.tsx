import {
  type LinkingOptions,
  NavigationContainer,
  type NavigationState,
  type ParamListBase,
  useNavigationContainerRef,
} from '@react-navigation/native';
import { useEffect } from 'react';
import { LoadingOverlay } from '@/components/overlays/LoadingOverlay';
import { logInfo } from '@/foundation/logger';
import { getData } from '@/foundation/storage/keyValueStorage';
import { USER_NAME } from '@/foundation/storage/storageKeys';
import { settings } from '@/platform/settings';
import { analytics, followNavigation, MonitoringProvider, monitoring } from '@/platform/telemetry';
import type { MonitoringConfig } from '@/platform/telemetry/types';
import { addresses } from '@/root/routes/addresses';
import { type Route, RouteStack } from '@/root/routes/RouteStack';
import { launchRoutes, logInRoutes, signedInRoutes } from '@/root/routes/routes';
import { useCompanyKeys, useLoaderState, useLoggedInUser, useSession } from '@/store/selectors';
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
  /** Whether the analytics get each screen that is opened. */
  countsScreens: boolean;
}

const roots = {
  signedIn: { routes: signedInRoutes, countsScreens: false },
  logIn: { routes: logInRoutes, countsScreens: true },
  launch: { routes: launchRoutes, countsScreens: true },
} satisfies Record<string, Root>;

/** Opens the home page for a signed-in user, the log-in for a known company, or else the launch page. */
export function AppEntry() {
  const session = useSession();
  const loggedInUser = useLoggedInUser();
  const { available } = useCompanyKeys();
  useMonitoredUser();
  const name = isSignedIn({ session, loggedInUser }) ? 'signedIn' : available.length > 0 ? 'logIn' : 'launch';
  return (
    <MonitoringProvider config={monitoringConfig}>
      <NavigationRoot key={name} {...roots[name]} linking={addresses[name]} />
      <Loader />
    </MonitoringProvider>
  );
}

const Loader = () => <LoadingOverlay loading={useLoaderState()} />;

/** The name of the last page. Kept outside the component, since the launch and log-in pages have different roots. */
let shown = '';

/** Counts every change of the page in view, but not the page on which the app opens. */
function noteScreen(name: string) {
  const before = shown;
  shown = name;
  if (!before || name === before) return;
  logInfo(name, 'screen name: ');
  analytics.screen({ screen_name: name, screen_class: name });
}

function NavigationRoot({
  routes,
  countsScreens,
  linking,
}: Root & { linking: LinkingOptions<ParamListBase> }) {
  const container = useNavigationContainerRef<ParamListBase>();
  const follow = (state?: NavigationState) => {
    followNavigation(state);
    if (countsScreens) noteScreen(container.getCurrentRoute()?.name ?? '');
  };
  return (
    <NavigationContainer
      ref={container}
      linking={linking}
      documentTitle={{ formatter: () => 'QAV' }}
      onReady={() => follow(container.getRootState())}
      onStateChange={follow}
    >
      <RouteStack routes={routes} />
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
