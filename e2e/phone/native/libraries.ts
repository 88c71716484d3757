// Small native halves: Expo's constants, fonts and the like, and the modules of other packages.
import { define } from './expo';
import { build, device, isIos, nothing, own } from './outside';
import { permissions } from './pictures';
import { addModules, constants, quiet } from './turboModules';

/**
 * The same insets serve the status bar's height and the safe area below, so the two agree.
 */
const { insets, width, height } = device.window;

// The manifest is an object on iOS and JSON text on Android, so the app's code for both forms gets
// used.
define('ExponentConstants', {
  manifest: isIos ? own(build.manifest) : JSON.stringify(build.manifest),
  executionEnvironment: 'bare',
  sessionId: 'phone',
  statusBarHeight: insets.top,
  deviceName: 'phone',
  systemFonts: [],
});
// Gives back the address it got: nothing is downloaded and no file appears.
define('ExpoAsset', { downloadAsync: async (url: string) => url });

/**
 * Only the names are kept. Loading a font reads no file, so a wrong path goes unnoticed here.
 */
const fonts = new Set<string>();
/**
 * `void` makes the promise answer undefined instead of the whole set.
 */
const addFont = async (name: string) => void fonts.add(name);
define('ExpoFontLoader', {
  getLoadedFonts: () => [...fonts],
  loadAsync: addFont,
  loadFontFamilyAsync: addFont,
});

define('ExpoKeepAwake', { activate: async () => {}, deactivate: async () => {} });
define('ExpoBattery', {
  // The level is a share between 0 and 1, so the battery is full.
  getBatteryLevelAsync: async () => 1,
  getBatteryStateAsync: async () => 2,
  isLowPowerModeEnabledAsync: async () => false,
});
// Null means that no link opened the app.
define('ExpoLinking', { getLinkingURL: () => null });
// The hardware is there, someone is enrolled, and each request succeeds at once without a prompt.
define('ExpoLocalAuthentication', {
  hasHardwareAsync: async () => true,
  isEnrolledAsync: async () => true,
  supportedAuthenticationTypesAsync: async () => [1],
  authenticateAsync: async () => ({ success: true }),
});
define('ExpoWebBrowser', {
  // Answers as if the user had closed the browser, so a login that needs it ends as cancelled.
  openAuthSessionAsync: async () => ({ type: 'cancel' }),
  dismissAuthSession: nothing,
});
define('ExponentDeviceMotion', {
  ...permissions,
  Gravity: 9.80665,
  // The sensor counts as available. An interval is accepted but not kept.
  isAvailableAsync: async () => true,
  setUpdateInterval: async () => {},
});
define('ExpoSpeechRecognition', {
  ...permissions,
  isRecognitionAvailable: () => true,
  stop: nothing,
  abort: nothing,
});

// The map is a native view, of which nothing is drawn: its modules are only there.
const map =
  'Log Camera MapView Network TransformRequest Location Offline StaticMap GeoJSONSource Images VectorSource';
/**
 * All the map's modules share this one object. It answers what the package calls and keeps no
 * state.
 */
const mapModule = {
  ...quiet('addListener removeListeners setLogLevel start stop setConnected setStop', true),
  // The caller expects a subscription that it can remove later.
  onLog: () => ({ remove: nothing }),
  getCenter: async () => [0, 0],
};

// Builds the full names: 'Camera' becomes MLRNCameraModule.
addModules({
  ...Object.fromEntries(map.split(' ').map((name) => [`MLRN${name}Module`, mapModule])),
  RNCSafeAreaContext: constants({ initialWindowMetrics: { insets, frame: { x: 0, y: 0, width, height } } }),
  RNSModule: constants({}),
  RNSVGSvgViewModule: {},
  RNSVGRenderableModule: {},
  RNCWebViewModule: {
    isFileUploadSupported: async () => true,
    shouldStartLoadWithLockIdentifier: nothing,
  },
});
