// Expo's base classes, and modules that have exactly the members which their native sources define.
import { Buffer } from 'node:buffer';
import { randomUUID } from 'node:crypto';
import { pathToFileURL } from 'node:url';
import { build, device, display, fault, guarded, own } from './outside';
import { viewOf } from './screen';

type Listener = (...given: unknown[]) => void;
type Class = { prototype: object };

export class EventEmitter {
  declare listening: Map<string, Set<Listener>>;
  declare startObserving?: (name: string) => void;
  declare stopObserving?: (name: string) => void;
  constructor() {
    Object.defineProperty(this, 'listening', { value: new Map() });
  }
  addListener(name: string, listener: Listener) {
    const all = this.listening.get(name) ?? new Set();
    this.listening.set(name, all.add(listener));
    if (all.size === 1) this.startObserving?.(name);
    return { remove: () => this.removeListener(name, listener) };
  }
  removeListener(name: string, listener: Listener) {
    if (this.listening.get(name)?.delete(listener) && this.listenerCount(name) === 0)
      this.stopObserving?.(name);
  }
  removeAllListeners(name: string) {
    this.listening.delete(name);
  }
  listenerCount(name: string) {
    return this.listening.get(name)?.size ?? 0;
  }
  emit(name: string, ...given: unknown[]) {
    for (const listener of [...(this.listening.get(name) ?? [])])
      guarded(`event ${name}`, listener)(...given);
  }
}

let objects = 0;
export class SharedObject extends EventEmitter {
  constructor() {
    super();
    Object.defineProperty(this, '__expo_shared_object_id__', { value: ++objects });
  }
  release() {}
}
export class SharedRef extends SharedObject {}
class NativeModule extends EventEmitter {}

// What JavaScript or Expo's loader looks for on any object, constants of one system, and a member for browsers.
const HARMLESS =
  /^(then|toJSON|\$\$typeof|__esModule|default|constructor|startObserving|stopObserving|[A-Z_]+|addListenerForTag)$/;

/** Asking for a member that is not there is a fault, and it says which side lacks the member. */
const watched = (name: string, module: object, native: Set<string>) =>
  new Proxy(module, {
    get(target, key) {
      if (!(key in target) && typeof key === 'string' && !HARMLESS.test(key))
        fault(native.has(key) ? `the fake of ${name} lacks ${key}` : `no phone has ${name}.${key}`);
      return target[key as keyof typeof target];
    },
  });

/** Takes away what the native class does not define. What the fake lacks is a fault when the app asks for it. */
function asDefined(fake: Class, name: string, defined: string[]) {
  for (const key of Object.getOwnPropertyNames(fake.prototype))
    if (key !== 'constructor' && !defined.includes(key)) Reflect.deleteProperty(fake.prototype, key);
  for (const key of defined) {
    if (key in fake.prototype || key in fake) continue;
    Object.defineProperty(fake.prototype, key, {
      configurable: true,
      get: () => fault(`the fake of ${name} lacks ${key}`),
      set(value) {
        Object.defineProperty(this, key, { value, writable: true, configurable: true });
      },
    });
  }
  return fake;
}

const modules: Record<string, object> = {};

/** A method of a view, called on its component. */
const viewMethod = (name: string) =>
  async function (this: { nativeTag: number }, ...given: unknown[]) {
    const view = viewOf(this.nativeTag);
    if (view) display.command(view.latest, name, given);
  };

/** Adds the fake of a module, without whatever the native sources do not define. */
export function define(name: string, members: object = {}, classes: Record<string, Class> = {}) {
  const source = build.nativeModules[name];
  if (!source) return;
  const native = new Set([...source.members, ...Object.keys(source.classes)]);
  const module = new NativeModule() as NativeModule & Record<string, unknown>;
  for (const [key, member] of Object.entries(Object.getOwnPropertyDescriptors(members)))
    if (native.has(key) || source.isOpen) Object.defineProperty(module, key, member);
  for (const [key, { members: defined }] of Object.entries(source.classes))
    if (classes[key]) module[key] = asDefined(classes[key], `${name}.${key}`, defined);
  module.ViewPrototypes = Object.fromEntries(
    source.views.flatMap((view) => {
      const methods = Object.fromEntries(view.members.map((method) => [method, viewMethod(method)]));
      return [name, `${name}_${view.name}`].map((key) => [key, methods]);
    }),
  );
  modules[name] = source.isOpen ? module : watched(name, module, native);
}

function viewConfigOf(name: string, viewName?: string) {
  const views = build.nativeModules[name]?.views ?? [];
  const view =
    views.find((each) => each.name === viewName?.replace(/^.*_/, '')) ?? (viewName ? undefined : views[0]);
  if (!view) {
    fault(`no phone has a view ${name}/${viewName ?? ''}`);
    return null;
  }
  const topName = (event: string) => `top${event.charAt(0).toUpperCase()}${event.slice(1)}`;
  return {
    validAttributes: Object.fromEntries(view.props.map((prop) => [prop, true])),
    directEventTypes: Object.fromEntries(
      view.events.map((event) => [topName(event), { registrationName: event }]),
    ),
  };
}

const [major, minor, patch] = build.versions.expo!.split('.').map(Number);
Object.assign(globalThis, {
  expo: {
    EventEmitter,
    SharedObject,
    SharedRef,
    NativeModule,
    modules: new Proxy(modules, {
      get(_modules, name) {
        // A module that no fake plays exists all the same: what is asked of it is a fault.
        if (typeof name === 'string' && !(name in modules)) define(name);
        return modules[name as string];
      },
    }),
    expoModulesCoreVersion: own({ version: build.versions.expo, major, minor, patch, prerelease: null }),
    cacheDir: pathToFileURL(device.folders.cache).href,
    documentsDir: pathToFileURL(device.folders.documents).href,
    uuidv4: () => randomUUID(),
    installOnUIRuntime() {},
    getViewConfig: viewConfigOf,
  },
});

/** Errors from Node become errors of this scope. */
export function real<Answer>(work: () => Answer): Answer {
  try {
    return work();
  } catch (error) {
    const { message, code } = error as NodeJS.ErrnoException;
    throw Object.assign(new Error(message), { code });
  }
}

type Method = (...given: unknown[]) => unknown;

/** Adds to each method `…Sync` the form that works on another thread, so that its answer comes later. */
export function addLater(fake: Class, ending: '' | 'Async') {
  const methods = Object.entries(Object.getOwnPropertyDescriptors(fake.prototype)) as [
    string,
    TypedPropertyDescriptor<Method>,
  ][];
  for (const [name, { value: method }] of methods)
    if (method && name.endsWith('Sync'))
      Object.defineProperty(fake.prototype, name.replace(/Sync$/, ending), {
        configurable: true,
        async value(...given: unknown[]) {
          await new Promise((resolve) => setTimeout(resolve, 0));
          return method.apply(this, given);
        },
      });
}

export type Bytes = string | ArrayBuffer | ArrayBufferView<ArrayBuffer>;

/** Text is base64 wherever a native method takes bytes. */
export function bytesOf(value: Bytes): Buffer<ArrayBuffer> {
  if (typeof value === 'string') return Buffer.from(value, 'base64');
  if (ArrayBuffer.isView(value)) return Buffer.from(value.buffer, value.byteOffset, value.byteLength);
  return Buffer.from(value);
}

export const ownBytes = (bytes: ArrayBuffer | Uint8Array) => new Uint8Array(bytes as Uint8Array<ArrayBuffer>);
