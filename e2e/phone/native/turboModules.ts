// React Native's native modules, found by name. A test fails when JavaScript asks for a member that none of them has.
import { fault } from './outside';

type Module = Record<string, unknown>;

const modules = new Map<string, Module>();

// React Native asks for these and does without them; this app's builds have none of them either.
const OPTIONAL = new Set([
  'UIManager',
  'RedBox',
  'ImageStoreManager',
  'FrameRateLogger',
  'ReactDevToolsSettingsManager',
  'ReactDevToolsRuntimeSettingsModule',
  'NativeUnimoduleProxy',
  'EXDevLauncher',
  'ExpoUpdates',
  'ExpoGo',
  'RNEdgeToEdge',
]);

// What JavaScript itself looks for on any object.
const HARMLESS = /^(then|toJSON|\$\$typeof|getConstants)$/;

const watched = (name: string, module: Module) =>
  new Proxy(module, {
    get(_module, key) {
      if (!(key in module) && typeof key === 'string' && !HARMLESS.test(key))
        fault(`the module ${name} has no ${key}`);
      return module[key as string];
    },
  });

export function addModules(given: Record<string, object>) {
  for (const [name, module] of Object.entries(given)) modules.set(name, watched(name, module as Module));
}

const find = (name: string) => {
  const module = modules.get(name);
  if (!module && !OPTIONAL.has(name)) fault(`there is no module ${name}`);
  return module ?? null;
};

Object.assign(globalThis, {
  __turboModuleProxy: find,
  nativeModuleProxy: new Proxy(
    {},
    { get: (_none, name) => (typeof name === 'string' ? (find(name) ?? undefined) : undefined) },
  ),
});

/** The empty halves of events: what is sent goes through `emit`. */
export const events = { addListener() {}, removeListeners() {} };

/** Methods that do nothing a test could see. */
export const quiet = (names: string, answer?: unknown) =>
  Object.fromEntries(names.split(' ').map((name) => [name, () => answer]));

export const constants = (given: object) => ({ getConstants: () => given });
