// React Native's own modules, as far as they only tell something or do nothing that a test could see.
import type { SystemAlert } from '../support/types';
import { isOnConsole } from './globals';
import { build, device, fault, guarded, isIos, nothing, uptime } from './outside';
import { NativeDOMCxx } from './screen';
import { addModules, constants, events, quiet } from './turboModules';

type Answer = (answer: unknown) => void;
/**
 * Makes a native method that passes the same answer to its callback, at once and at each call.
 */
const answers = (answer: unknown) => (done: Answer) => done(answer);
/** A module with a member for every name. */
const anyName = (member: (name: string) => unknown) =>
  new Proxy({}, { has: () => true, get: (_none, name) => member(String(name)) });

const { width, height, insets } = device.window;
/**
 * `pixels` is the number of pixels per point: 1 gives points, as iOS reports them, and 3 gives
 * Android's physical pixels, so a width of 400 becomes 1200. It has to agree with `scale`.
 */
const size = (pixels: number) => ({
  width: width * pixels,
  height: height * pixels,
  scale: 3,
  fontScale: 1,
  densityDpi: 480,
});

/**
 * The alerts on the screen, oldest first. `press` takes an alert out.
 */
export const alerts: SystemAlert[] = [];
/**
 * The toasts on the screen; each leaves when its time is up.
 */
export const toasts: string[] = [];

type Buttons = Record<string, string>;
/** `buttons` has the words of each key. */
function showAlert(title: unknown, message: unknown, buttons: Buttons, answer: (key: string) => void) {
  const alert: SystemAlert = {
    title: title as string,
    message: message as string,
    press(words) {
      // Finds the key by the words on the button. If two buttons have the same words, the first
      // one counts.
      const [key] = Object.entries(buttons).find(([, text]) => text === words) ?? [];
      // Goes to the caller of `press`, and the alert stays open.
      if (key === undefined) throw new Error(`the alert has no button ${words}`);
      // The alert closes before the app hears of it, so an alert that the answer opens is added to
      // a list without this one.
      alerts.splice(alerts.indexOf(alert), 1);
      // An error in the app's callback is reported as a fault and does not reach the caller of
      // `press`.
      guarded('alert', answer)(key);
    },
  };
  alerts.push(alert);
}

const SHORT = 0;
function showToast(message: string, length: number) {
  toasts.push(message);
  // A short toast stays for 2000 ms, any other for 3500 ms. Of two with the same text, the earlier
  // entry goes first.
  setTimeout(() => toasts.splice(toasts.indexOf(message), 1), length === SHORT ? 2000 : 3500);
}

/**
 * Serves twice: JavaScript gets these numbers as constants, and `showAlert` answers with them, so
 * both sides agree.
 */
const ANDROID_BUTTONS = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 };
const alertModules = {
  ToastAndroid: {
    ...constants({ SHORT, LONG: 1, TOP: 0, BOTTOM: 1, CENTER: 2 }),
    show: showToast,
    showWithGravity: showToast,
  },
  DialogManagerAndroid: {
    ...constants({ buttonClicked: 'buttonClicked', dismissed: 'dismissed', ...ANDROID_BUTTONS }),
    // Only keys with words become buttons. With `buttonPositive: 'OK'`, pressing 'OK' calls
    // `done('buttonClicked', -1)`.
    showAlert(config: Buttons, _fail: Answer, done: (what: string, button: number) => void) {
      const buttons = Object.keys(ANDROID_BUTTONS).flatMap((key) =>
        config[key] ? [[key, config[key]]] : [],
      );
      showAlert(config.title, config.message, Object.fromEntries(buttons), (key) =>
        done('buttonClicked', ANDROID_BUTTONS[key as keyof typeof ANDROID_BUTTONS]),
      );
    },
  },
  AlertManager: {
    // Here the buttons come as a list of objects, which are merged into one: `[{ 0: 'No' }, { 1:
    // 'Yes' }]` becomes `{ 0: 'No', 1: 'Yes' }`, and pressing 'Yes' calls `done('1')`.
    alertWithArgs(config: { title: string; message: string; buttons: Buttons[] }, done: Answer) {
      showAlert(config.title, config.message, Object.assign({}, ...config.buttons), done);
    },
  },
};

const { major, minor, patch } = versionNumbers('react-native');
function versionNumbers(name: string) {
  // Parts that are missing count as 0, so '1.2' gives 1, 2 and 0.
  const [major = 0, minor = 0, patch = 0] = build.versions[name]!.split('.').map(Number);
  return { major, minor, patch };
}

/**
 * The constants that differ between the systems; they are spread into PlatformConstants below.
 */
const system = isIos
  ? {
      forceTouchAvailable: false,
      osVersion: '26.1',
      systemName: 'iOS',
      interfaceIdiom: 'phone',
      isMacCatalyst: false,
    }
  : { Version: 36, Release: '16', Model: 'phone', Brand: 'phone', Manufacturer: 'phone', uiMode: 'normal' };

/**
 * One object for both systems, registered under the name that each of them uses.
 */
const links = {
  ...events,
  // Null means that no link started the app.
  getInitialURL: async () => null,
  canOpenURL: async () => true,
  openURL: async () => true,
  openSettings: nothing,
};

addModules({
  ...alertModules,
  NativeDOMCxx,
  PlatformConstants: {
    // The gesture package asks for it here, but on a phone it is not there either.
    forceTouchAvailable: undefined,
    ...constants({
      // Keeps React Native's developer tools from drawing over the app.
      isTesting: true,
      isDisableAnimations: false,
      reactNativeVersion: { major, minor, patch, prerelease: null },
      ...system,
    }),
  },
  DeviceInfo: constants({
    isEdgeToEdge: true,
    Dimensions: isIos
      ? { window: size(1), screen: size(1) }
      : { windowPhysicalPixels: size(3), screenPhysicalPixels: size(3) },
  }),
  AppState: {
    ...events,
    ...constants({ initialAppState: 'active' }),
    getCurrentAppState: answers({ app_state: 'active' }),
  },
  Appearance: { ...events, getColorScheme: () => 'light', setColorScheme: nothing },
  I18nManager: constants({ isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: 'en_US' }),
  SettingsManager: constants({ settings: { AppleLocale: 'en_US' } }),
  SourceCode: constants({ scriptURL: isIos ? 'file:///app/main.jsbundle' : 'assets://index.android.bundle' }),
  ExceptionsManager: {
    reportException(error: { message: string; stack: object[] }) {
      // An error for which `isOnConsole` holds is left out here. The fault shows at most the first
      // eight entries of the stack.
      if (!isOnConsole(error)) fault(`${error.message}\n${JSON.stringify(error.stack.slice(0, 8))}`);
    },
  },
  ImageLoader: {
    // The two systems answer in different shapes, a pair and an object. The size is the same for
    // every picture.
    getSize: async () => (isIos ? [800, 600] : { width: 800, height: 600 }),
    prefetchImage: async () => true,
  },
  StatusBarManager: {
    ...events,
    ...constants({ HEIGHT: insets.top, DEFAULT_BACKGROUND_COLOR: 0 }),
    getHeight: answers({ height: insets.top }),
    ...quiet('setColor setTranslucent setStyle setHidden'),
  },
  DeviceEventManager: quiet('invokeDefaultBackPressHandler'),
  IntentAndroid: links,
  LinkingManager: links,
  KeyboardObserver: events,
  Vibration: quiet('vibrate vibrateByPattern cancel'),
  SoundManager: quiet('playTouchSound'),
  PermissionsAndroid: {
    checkPermission: async () => true,
    requestPermission: async () => 'granted',
    // Answers for each name that was asked: `['a', 'b']` gives `{ a: 'granted', b: 'granted' }`.
    requestMultiplePermissions: async (names: string[]) =>
      Object.fromEntries(names.map((name) => [name, 'granted'])),
  },
  // All accessibility settings, such as "is a screen reader on", are off.
  AccessibilityInfo: anyName((name) => (/^is/.test(name) ? answers(false) : nothing)),
  AccessibilityManager: anyName((name) => (/^getCurrent/.test(name) ? answers(false) : nothing)),
  DevSettings: { ...events, ...quiet('addMenuItem onFastRefresh setHotLoadingEnabled') },
  LogBox: quiet('show hide'),
  DevLoadingView: quiet('showMessage hide'),
  HeadlessJsTaskSupport: quiet('notifyTaskFinished'),
  NativeMicrotasksCxx: {
    // The work runs after the current code, and an error in it becomes a fault instead of a
    // rejected promise.
    queueMicrotask: (work: () => void) => void Promise.resolve().then(guarded('microtask', work)),
  },
  NativeIdleCallbacksCxx: {
    // The time remaining is 20 at every call, so work that checks it is never told to stop. The
    // timer that is returned is what `cancelIdleCallback` clears.
    requestIdleCallback: (work: (deadline: object) => void) =>
      setTimeout(work, 1, { didTimeout: false, timeRemaining: () => 20 }),
    cancelIdleCallback: (id: number) => clearTimeout(id),
  },
  // No flag has a value of its own, so all have React Native's defaults.
  NativeReactNativeFeatureFlagsCxx: anyName(() => nothing),
  NativePerformanceCxx: {
    now: uptime,
    timeOrigin: () => 0,
    getSupportedPerformanceEntryTypes: () => [],
    ...quiet('reportMark reportMeasure clearMarks clearMeasures getMarkTime'),
  },
});
