import { createRequire } from 'node:module';
import { fileURLToPath } from 'node:url';
import { transformAsync } from '@babel/core';
import { defineConfig, type Plugin } from 'vitest/config';

// An `import` would bundle this CommonJS script into the configuration, where it cannot run.
createRequire(import.meta.url)('./scripts/buildPage.js');

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/** Reanimated needs the closures that its Babel plugin collects; only files that use it pay for Babel. */
const worklets = (): Plugin => ({
  name: 'worklets',
  enforce: 'pre',
  async transform(code, id) {
    const file = id.split('?')[0] ?? id;
    if (file.includes('node_modules') || !/\.[jt]sx?$/.test(file)) return null;
    if (!/react-native-(reanimated|gesture-handler|worklets)/.test(code)) return null;
    const result = await transformAsync(code, {
      filename: file,
      babelrc: false,
      configFile: false,
      sourceMaps: true,
      parserOpts: { plugins: ['typescript', 'jsx'] },
      plugins: ['react-native-worklets/plugin'],
    });
    return result?.code ? { code: result.code, map: result.map } : null;
  },
});

const web = ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.json'];

const zones = '{src,report_writer}/**/*.zones.test.ts';

/** For journeys, each of whose workers runs a browser and the services beside itself. */
const besideBrowser = '60%';

export default defineConfig({
  plugins: [worklets()],
  define: { __DEV__: 'false', 'process.env.EXPO_OS': '"web"' },
  resolve: {
    mainFields: ['browser', 'module', 'main'],
    alias: [
      { find: /^@\/(.*)$/, replacement: here('./src/$1') },
      { find: /^react-native$/, replacement: 'react-native-web' },
      {
        find: /^@react-native\/assets-registry\/registry$/,
        replacement: 'react-native-web/dist/modules/AssetRegistry',
      },
      // What expo puts into the global scope at start-up needs Metro's own require().
      { find: /^\.\/(winter|async-require\/setup)$/, replacement: here('./tests/support/empty.ts') },
    ],
  },
  test: {
    pool: 'threads',
    restoreMocks: true,
    globalSetup: ['tests/support/scratchFolder.ts'],
    // These only end a test that hangs: the defaults of 5 s and 1 s also fail sound ones on a busy machine.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } },
    reporters: ['default', './tests/support/summaryReporter.ts'],
    projects: [
      {
        extends: true,
        // `index.node.ts` gives Node tests real SQLite without mocks.
        resolve: { extensions: ['.node.ts', ...web] },
        test: {
          name: 'logic',
          include: ['{src,report_writer,tests,bench}/**/*.test.ts', 'dev_server/**/*.test.ts'],
          exclude: [zones],
          environment: 'node',
        },
      },
      {
        extends: true,
        resolve: { extensions: ['.node.ts', ...web] },
        // Only a process of its own can change its time zone, with `vi.stubEnv('TZ', …)`.
        test: { name: 'zones', include: [zones], environment: 'node', pool: 'forks' },
      },
      {
        extends: true,
        resolve: { extensions: ['.node.ts', ...web] },
        test: {
          name: 'screens',
          include: ['{src,report_writer,tests}/**/*.test.tsx'],
          environment: 'jsdom',
          setupFiles: ['tests/support/setup.ts'],
          // Everything passes through the aliases above: a package that Node loads by itself would
          // get the real react-native, whose source Node cannot read.
          server: { deps: { inline: true } },
        },
      },
      {
        extends: true,
        resolve: { extensions: ['.node.ts', ...web] },
        // Phones and office in one process. Each phone loads the app anew.
        test: {
          name: 'faults',
          include: ['e2e/faults/**/*.test.ts'],
          environment: 'node',
          testTimeout: 600_000,
        },
      },
      {
        extends: true,
        // A real browser against the built app and the local services; each file starts its own.
        test: {
          name: 'journeys',
          include: ['e2e/**/*.test.ts'],
          exclude: ['e2e/faults/**', 'e2e/phone/**'],
          globalSetup: ['e2e/support/afternoon.ts'],
          environment: 'node',
          testTimeout: 240_000,
          hookTimeout: 120_000,
          maxWorkers: besideBrowser,
        },
      },
      ...['android', 'ios'].map((system) => ({
        extends: true as const,
        // The bundle that a phone would get, run in Node.
        test: {
          name: system,
          include: ['e2e/phone/**/*.test.ts'],
          env: { PHONE: system },
          environment: 'node',
          testTimeout: 480_000,
          hookTimeout: 480_000,
          maxWorkers: besideBrowser,
        },
      })),
    ],
  },
});
