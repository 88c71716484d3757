/*
 * Mounts report screens in a real navigation stack, on top of a report in the local database. The
 * report is stored first, then opened as a store and shown in it, and only then are the screens
 * rendered. The caller gets the store, a navigation ref to move between the screens, and
 * `unmount`.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { render } from '@testing-library/react';
import type { ComponentType } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { onTestFinished } from 'vitest';
import type { Report } from '../../report_writer/document/types';
import type { RouteName, RouteParams } from '../../report_writer/navigation/routeParams';
import { ReportStoreContext } from '../../report_writer/store/hooks';
import { initPropsOf } from '../../report_writer/store/initProps';
import { openReport, showStoredReport } from '../../report_writer/store/opening';
import { sampleReport } from './sampleReport';
import { phoneWithReport } from './storedReport';

const { Navigator, Screen } = createNativeStackNavigator();
/**
 * With initial metrics, `SafeAreaProvider` can show its children at once instead of waiting for a
 * measurement.
 */
const metrics = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, left: 0, right: 0, bottom: 0 },
};

/** Opens a stored report in offline mode, with these screens as its stack. The first shows, with `params`. */
export async function showReportScreens(
  screens: Partial<Record<RouteName, ComponentType>>,
  { params, report = sampleReport() }: { params?: object; report?: Report } = {},
) {
  await phoneWithReport(report);
  const { store, close } = openReport(initPropsOf({ id: report.guid, orderId: 1001 }, { intId: 1 }, false));
  // Registered right after opening, so that the store is closed even if a later step fails.
  onTestFinished(close);
  await showStoredReport(store);
  const navigation = createNavigationContainerRef<RouteParams>();
  // The order of the keys in `screens` is the order of the stack's screens, and the first is the
  // initial route. The others get no initial params.
  const { unmount } = render(
    <SafeAreaProvider initialMetrics={metrics}>
      <Provider store={store} context={ReportStoreContext}>
        <NavigationContainer ref={navigation}>
          <Navigator screenOptions={{ headerShown: false }}>
            {Object.entries(screens).map(([name, component], index) => (
              <Screen
                key={name}
                name={name}
                component={component}
                initialParams={index ? undefined : params}
              />
            ))}
          </Navigator>
        </NavigationContainer>
      </Provider>
    </SafeAreaProvider>,
  );
  return { store, navigation, unmount };
}
