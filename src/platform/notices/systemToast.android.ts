import { ToastAndroid } from 'react-native';
import type { SystemToast } from './types';

const lengths = { short: ToastAndroid.SHORT, long: ToastAndroid.LONG };

export const systemToast: SystemToast = (text, length) => ToastAndroid.show(text, lengths[length]);
