import { listeners } from '../listeners';
import { backHandlers } from './backHandlers';
import type { Device } from './types';

const activity = listeners<[boolean]>();
const keyboard = listeners<[number]>();
const back = backHandlers();
const unload = backHandlers();

/** Lets a test set the device's properties and send its events. */
export const testDevice = {
  version: '7.0.3',
  build: '1',
  zone: undefined as string | undefined,
  tablet: false,
  lowPower: false,
  setActive: activity.tell,
  pressBack: back.press,
  /** True when a browser would ask before it leaves the page. */
  unload: unload.press,
};

export const device: Device = {
  get version() {
    return testDevice.version;
  },
  get build() {
    return testDevice.build;
  },
  timeZone: () => testDevice.zone ?? Intl.DateTimeFormat().resolvedOptions().timeZone,
  isTablet: () => testDevice.tablet,
  isLowPower: async () => testDevice.lowPower,
  onActive: activity.add,
  onBack: back.add,
  onWayBack: back.add,
  onUnload: unload.add,
  exitApp() {},
  dismissKeyboard: () => keyboard.tell(0),
  onKeyboard: keyboard.add,
};
