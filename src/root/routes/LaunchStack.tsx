import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { grayBackgroundStatusBarScreen } from '@/components/display/statusBarScreens';
import { LAUNCH_SCREEN, LOG_IN } from '@/foundation/constants/routeNames';
import { Launch } from '@/screens/Launch/Launch';
import { LogInStack } from '@/screens/LogIn/LogInStack';

const { Navigator, Screen } = createNativeStackNavigator();

const LaunchScreen = () => grayBackgroundStatusBarScreen(<Launch />);

/** From the search for the company key to the log-in. */
export const LaunchStack = () => (
  <Navigator screenOptions={{ headerShown: false }}>
    <Screen name={LAUNCH_SCREEN} component={LaunchScreen} />
    <Screen name={LOG_IN} getComponent={() => LogInStack} options={{ gestureEnabled: false }} />
  </Navigator>
);
