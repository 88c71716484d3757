import Constants from 'expo-constants';
import { Platform } from 'react-native';
import { settings } from '../settings';

const { android, ios } = Constants.expoConfig ?? {};

/** Providers accept the app's own identifier as the scheme of the way back. */
export const client =
  Platform.OS === 'ios'
    ? { id: settings.signInClients.ios, redirect: `${ios?.bundleIdentifier}:/signed-in` }
    : { id: settings.signInClients.android, redirect: `${android?.package}:/signed-in` };
