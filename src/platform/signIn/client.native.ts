import Constants from 'expo-constants';
import { Platform } from 'react-native';
import { settings } from '../settings';

const { android, ios } = Constants.expoConfig ?? {};

/** The redirect address has the app's own identifier as its scheme, which providers accept. */
export const client =
  Platform.OS === 'ios'
    ? { id: settings.signInClients.ios, redirect: `${ios?.bundleIdentifier}:/signed-in` }
    : { id: settings.signInClients.android, redirect: `${android?.package}:/signed-in` };
