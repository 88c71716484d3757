import { NavigationContainerRefContext, useNavigation } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { type ReactNode, use, useLayoutEffect } from 'react';
import { device } from '@/platform/device';
import { routes } from './routes';
import { ScreenBoundary } from './ScreenBoundary';

const { Navigator, Screen } = createNativeStackNavigator();

const screenOptions = { headerShown: false, contentStyle: { backgroundColor: '#FFFFFF' } };

const screenLayout = ({ route, children }: { route: { name: string }; children: ReactNode }) => (
  <ScreenBoundary page={route.name}>{children}</ScreenBoundary>
);

export function RootNavigation() {
  useBackKey();
  return (
    <Navigator screenOptions={screenOptions} screenLayout={screenLayout}>
      {Object.entries(routes).map(([name, { screen, options }]) => (
        <Screen key={name} name={name} component={screen} options={options} />
      ))}
    </Navigator>
  );
}

/**
 * The back key closes the top screen, and from the last one the report writer. A layout effect, so that the
 * handlers of screens and modals are newer and are asked first.
 */
function useBackKey() {
  const container = use(NavigationContainerRefContext);
  const navigation = useNavigation();
  useLayoutEffect(
    () =>
      device.onBack(() => {
        if (!navigation.isFocused()) return false;
        container?.goBack();
        return true;
      }),
    [container, navigation],
  );
}
