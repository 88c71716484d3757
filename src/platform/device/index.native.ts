import { isLowPowerModeEnabledAsync } from 'expo-battery';
import Constants from 'expo-constants';
import { AppState, BackHandler, Dimensions, Keyboard, Platform } from 'react-native';
import { settings } from '../settings';
import { isTabletSize } from './tablet';
import type { Device } from './types';

/** iOS tells before the keyboard moves, Android only afterwards. */
const [shown, hidden] =
  Platform.OS === 'ios'
    ? (['keyboardWillShow', 'keyboardWillHide'] as const)
    : (['keyboardDidShow', 'keyboardDidHide'] as const);

const onBack: Device['onBack'] = (handler) => {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
};

export const device: Device = {
  version: Constants.expoConfig?.version ?? '',
  build: settings.build,
  timeZone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
  isTablet: () => isTabletSize(Dimensions.get('window')),
  isLowPower: isLowPowerModeEnabledAsync,
  onActive(listener) {
    const subscription = AppState.addEventListener('change', (state) => listener(state === 'active'));
    return () => subscription.remove();
  },
  onBack,
  onWayBack: onBack,
  onUnload: () => () => {},
  exitApp: () => BackHandler.exitApp(),
  dismissKeyboard: () => Keyboard.dismiss(),
  onKeyboard(listener) {
    // Not the height of the event: on Android it lacks the navigation bar, which the keyboard covers, too.
    let top = Keyboard.metrics()?.screenY;
    const tell = () => listener(top === undefined ? 0 : Math.max(0, Dimensions.get('window').height - top));
    const subscriptions = [
      Keyboard.addListener(shown, (event) => {
        top = event.endCoordinates.screenY;
        Keyboard.scheduleLayoutAnimation(event);
        tell();
      }),
      Keyboard.addListener(hidden, (event) => {
        top = undefined;
        Keyboard.scheduleLayoutAnimation(event);
        tell();
      }),
      // After a turn of the phone the new window's height comes last.
      Dimensions.addEventListener('change', tell),
    ];
    if (top !== undefined) tell();
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  },
};
