const { execFileSync } = require('node:child_process');
const { readFileSync } = require('node:fs');
const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Modules hold texts from the app's configuration, such as the version. A cached module would keep the old ones.
config.cacheVersion = readFileSync(join(__dirname, 'app.config.ts'), 'utf8') + process.env.EXPO_PUBLIC_BUILD;

// expo-sqlite's web build is a WebAssembly file.
config.resolver.assetExts.push('wasm');

// Build output, native projects and Node-only code are not part of any bundle. Anchored on the
// project folder: an unanchored "dist" would also hide node_modules/react-native-web/dist.
const root = __dirname.replace(/[/\\^$*+?.()|[\]{}]/g, '\\$&');
config.resolver.blockList = [
  ...[config.resolver.blockList ?? []].flat(),
  new RegExp(`^${root}[\\\\/](dist[^\\\\/]*|android|ios|coverage|dev_server|e2e)[\\\\/]`),
];

// Each module is evaluated at its first use, not at start-up: with 300 screens that is what
// keeps the first screen fast.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

execFileSync(process.execPath, [join(__dirname, 'scripts/cutIcons.js')], { stdio: 'inherit' });
require('./scripts/buildPage.js');

config.resolver.resolveRequest = (context, name, platform) => {
  const resolve = (other) => context.resolveRequest(context, other, platform);
  // Release builds hold only the icons in use.
  const icons = /react-native-vector-icons\/(?:Fonts|glyphmaps)\/(\w+\.\w+)$/.exec(name);
  if (icons && !context.dev) return resolve(join(__dirname, 'assets/icons', icons[1]));
  // WORKBENCH=1 builds the workbench (samples of every component, the device's ports for browser tests
  // and measurements) in place of the app.
  return resolve(process.env.WORKBENCH && name === '@/root/App' ? './workbench/App' : name);
};

module.exports = config;
