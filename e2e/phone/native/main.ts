// The native half of the app, in the order in which later modules need the earlier ones.
import './engine';
import { emit, endTimers } from './globals';
import './animations';
import './expoFetch';
import './files';
import './secrets';
import './camera';
import './libraries';
import './worklets';
import type { NativeHalf } from '../support/types';
import { closeDatabases } from './database';
import { touchGestures } from './gestures';
import { endRequests, setOnline } from './network';
import { alerts, toasts } from './reactNative';
import { dispatch, roots } from './screen';

export const nativeHalf: NativeHalf = {
  roots,
  alerts,
  toasts,
  dispatch,
  touchGestures,
  emit,
  setOnline,
  stop() {
    endTimers();
    endRequests();
    closeDatabases();
  },
};
