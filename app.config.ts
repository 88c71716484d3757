import type { ConfigContext, ExpoConfig } from 'expo/config';

// One place for everything the native projects and the web page need to know.
export default ({ config }: ConfigContext): ExpoConfig => ({
  ...config,
  name: 'QAV',
  slug: 'qav',
  version: '7.0.3',
  // Google's sign-in returns to the app's id as a scheme
  scheme: ['qav', 'org.example.qav'],
  icon: './assets/icon.png',
  orientation: 'default',
  platforms: ['ios', 'android', 'web'],
  ios: {
    bundleIdentifier: 'org.example.qav',
    buildNumber: process.env.EXPO_PUBLIC_BUILD ?? '1',
    supportsTablet: true,
    // The app never asks where it is, but the map package can, and the store wants a reason for that.
    infoPlist: {
      NSLocationWhenInUseUsageDescription: 'Allow $(PRODUCT_NAME) to show your position on the map',
    },
  },
  android: {
    package: 'org.example.qav',
    versionCode: Number(process.env.EXPO_PUBLIC_BUILD ?? 1),
    // expo-sensors adds it for its step counter; the app reads only gravity.
    blockedPermissions: ['android.permission.ACTIVITY_RECOGNITION'],
    adaptiveIcon: { foregroundImage: './assets/adaptive-icon.png', backgroundColor: '#0F75BC' },
  },
  web: { bundler: 'metro', output: 'single', name: 'QAV', favicon: './assets/favicon.png' },
  // Without granular chunks, whatever two screens share loads at the start.
  experiments: { reactCompiler: true, chunking: { mode: 'granular' } },
  plugins: [
    'expo-sqlite',
    'expo-secure-store',
    'expo-font',
    'expo-web-browser',
    // Also declares the camera and the microphone for the app's own camera, which has no plugin.
    'expo-image-picker',
    // Captures are only written to the album; the picker needs no right to read it.
    ['expo-media-library', { granularPermissions: [] }],
    'expo-sensors',
    'expo-speech-recognition',
    'expo-video',
    'expo-local-authentication',
    '@maplibre/maplibre-react-native',
  ],
});
