/** Pass the variable written out, as `process.env.EXPO_PUBLIC_…`: the bundler replaces only that form. */
const given = (value: string | undefined, otherwise = '') => value || otherwise;

const ownOrigin = process.env.EXPO_OS === 'web' ? (globalThis.location?.origin ?? '') : '';

/** Every outside service lies below this address unless it has an address of its own. */
const services = given(process.env.EXPO_PUBLIC_SERVICES, ownOrigin).replace(/\/+$/, '');

/** The addresses and keys that are set for a deployment. Each may be empty. */
export const settings = {
  services,
  /** Number of this build. */
  build: given(process.env.EXPO_PUBLIC_BUILD, '1'),

  remoteConfig: given(process.env.EXPO_PUBLIC_REMOTE_CONFIG, `${services}/remote-config`),
  singleSignOn: given(process.env.EXPO_PUBLIC_SINGLE_SIGN_ON, `${services}/sso`),
  signInIssuer: given(process.env.EXPO_PUBLIC_SIGN_IN_ISSUER, `${services}/oidc`),
  signInClients: {
    android: given(process.env.EXPO_PUBLIC_SIGN_IN_CLIENT_ANDROID, 'qav-android'),
    ios: given(process.env.EXPO_PUBLIC_SIGN_IN_CLIENT_IOS, 'qav-ios'),
    web: given(process.env.EXPO_PUBLIC_SIGN_IN_CLIENT_WEB, 'qav-web'),
  },
  ping: given(process.env.EXPO_PUBLIC_PING, `${services}/ping`),
  push: given(process.env.EXPO_PUBLIC_PUSH, `${services}/push`),
  telemetry: given(process.env.EXPO_PUBLIC_TELEMETRY, `${services}/telemetry`),
  /** Of Amazon CloudWatch Logs, without a query. */
  logs: given(process.env.EXPO_PUBLIC_LOGS, `${services}/logs`),

  geocoding: given(process.env.EXPO_PUBLIC_GEOCODING, `${services}/geo`),
  photos: given(process.env.EXPO_PUBLIC_PHOTOS, `${services}/photos`),
  noPhoto: given(process.env.EXPO_PUBLIC_NO_PHOTO),
  /** `{z}`, `{x}` and `{y}` stand for the tile. */
  mapTiles: given(process.env.EXPO_PUBLIC_MAP_TILES, `${services}/tiles/{z}/{x}/{y}.png`),
  mapToken: given(process.env.EXPO_PUBLIC_MAP_TOKEN),
  /** Shows places and routes when the app runs in a browser: `/search?query=`, `/directions?from=&to=`. */
  mapsSite: given(process.env.EXPO_PUBLIC_MAPS_SITE, 'https://www.openstreetmap.org'),
  /** Ends in a slash. */
  reportSite: given(process.env.EXPO_PUBLIC_REPORT_SITE, `${services}/report/`),
  supportEmail: given(process.env.EXPO_PUBLIC_SUPPORT_EMAIL),

  secondTestCompany: given(process.env.EXPO_PUBLIC_SECOND_TEST_COMPANY),
  soundTracks: [
    given(process.env.EXPO_PUBLIC_SOUND_TRACK_1, `${services}/sounds/morning.wav`),
    given(process.env.EXPO_PUBLIC_SOUND_TRACK_2, `${services}/sounds/stroll.wav`),
    given(process.env.EXPO_PUBLIC_SOUND_TRACK_3, `${services}/sounds/workshop.wav`),
    given(process.env.EXPO_PUBLIC_SOUND_TRACK_4, `${services}/sounds/evening.wav`),
  ],

  guidanceKey: given(process.env.EXPO_PUBLIC_GUIDANCE_KEY),
  recordingId: given(process.env.EXPO_PUBLIC_RECORDING_ID),
  monitoringClientToken: given(process.env.EXPO_PUBLIC_MONITORING_CLIENT_TOKEN),
  monitoringApplicationId: given(process.env.EXPO_PUBLIC_MONITORING_APPLICATION_ID),
  crashEndpoint: given(process.env.EXPO_PUBLIC_CRASH_ENDPOINT),
};
