import { isLowPowerModeEnabledAsync } from 'expo-battery';
import Constants from 'expo-constants';
import { AppState, BackHandler, Dimensions, Keyboard } from 'react-native';
import { settings } from '../settings';
import { isTabletSize } from './tablet';
import type { Device } from './types';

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
  onBack(handler) {
    const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
    return () => subscription.remove();
  },
  onUnload: () => () => {},
  exitApp: () => BackHandler.exitApp(),
  dismissKeyboard: () => Keyboard.dismiss(),
  onKeyboard(listener) {
    const subscriptions = [
      Keyboard.addListener('keyboardDidShow', (event) => listener(event.endCoordinates.height)),
      Keyboard.addListener('keyboardDidHide', () => listener(0)),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  },
};
