// Reanimated's module. Of all events only those of gestures reach its handlers.
import { build, guarded, nothing, uptime } from './outside';
import { type Meaning, meaningOf } from './references';
import { addModules } from './turboModules';
import { ui } from './worklets';

const handlers = new Map<number, { handler: Meaning; name: string; tag: number }>();
let registered = 0;
const register = () => ++registered;

/** An event of a view, for the handlers on the second runtime. */
export function tellWorklets(tag: number, name: string, event: object) {
  for (const each of [...handlers.values()])
    if (each.tag === tag && each.name === name)
      guarded(name, each.handler.in(ui))(uptime(), ui.global.JSON.parse(JSON.stringify(event)));
}

const members: Record<string, unknown> = {
  getStaticFeatureFlag: () => false,
  getSettledUpdates: () => [],
  registerEventHandler(handler: object, name: string, tag: number) {
    const id = register();
    handlers.set(id, { handler: meaningOf(handler), name, tag });
    return id;
  },
  unregisterEventHandler: (id: number) => handlers.delete(id),
};

addModules({
  ReanimatedModule: {
    installTurboModule() {
      Object.assign(globalThis, {
        _REANIMATED_VERSION_CPP: build.versions['react-native-reanimated'],
        _REANIMATED_IS_REDUCED_MOTION: false,
        __reanimatedModuleProxy: new Proxy(members, {
          // JavaScript registers views and sensors here, of which nothing comes back.
          get: (_members, name) =>
            members[name as string] ?? (/^(register|subscribe)/.test(String(name)) ? register : nothing),
        }),
      });
      return true;
    },
  },
});
