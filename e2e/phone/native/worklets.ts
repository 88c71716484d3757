// The second runtime, in which Reanimated and the gestures run. As on a phone it is a scope of its own, which gets its
// functions ("worklets") as source text.
import { createContext, runInContext } from 'node:vm';
import type { Props, ShadowNode } from '../support/types';
import { build, display, evaluate, fault, guarded, nothing, own, uptime } from './outside';
import {
  type Any,
  builtOnce,
  createRuntime,
  isReference,
  type Meaning,
  mark,
  meaningOf,
  meaningsOf,
  objectMeaning,
  type Runtime,
  refer,
  workletMeaning,
} from './references';
import { animate } from './screen';
import { addModules, quiet } from './turboModules';

/**
 * A script run in this scope returns its completion value, so source text that is a function
 * expression yields a function belonging to the UI runtime, with that scope's own built-in
 * objects. `evalWithSourceUrl` and `loadUnpackersWithCode` rely on this.
 */
const scope = createContext({}, { name: 'UI runtime' });
const runOnUi = (code: string) => runInContext(code, scope);
const main = createRuntime(1, (code) => evaluate(code, 'native'));
export const ui = createRuntime(2, runOnUi);
/**
 * Keyed by the `id` of each runtime, because JavaScript names a runtime by number:
 * `createShareable` gets its host this way and `runOnRuntimeSyncWithId` its target.
 */
const runtimes: Record<number, Runtime> = { 1: main, 2: ui };

/**
 * Runs the work in a later timer, so the caller's own code finishes first and gets no result back.
 */
const soon = (where: string, work: () => unknown) => void setTimeout(guarded(where, work), 0);

/** Lets a function be called from the other runtime. There it is a stand-in, which can only be passed back. */
const functionMeaning = (runtime: Runtime, work: (...given: Any[]) => Any, name: string): Meaning => {
  const meaning: Meaning = {
    work,
    in(other) {
      if (other === runtime) return work;
      const standIn = other.global.__remoteFunctionUnpacker(name);
      mark(standIn, meaning);
      return standIn;
    },
  };
  return meaning;
};

/**
 * `items` stays beside `in` because `scheduleOnUI` needs the single members, not the finished
 * array. An array that isn't persistent is made anew at each `in`.
 */
const arrayMeaning = (references: object[], isPersistent: boolean): Meaning => {
  const items = meaningsOf(references);
  const make = (runtime: Runtime) => runtime.make.array(items.map((item) => item.in(runtime)));
  return { ...(isPersistent ? builtOnce(make) : { in: make }), items };
};

/**
 * The packed data is turned into a value of the asking runtime first; `type` is the number under
 * which `registerCustomSerializable` has stored the functions.
 */
const customMeaning = (data: object, type: number): Meaning => {
  const packed = meaningOf(data);
  return { in: (other) => other.global.__customSerializableUnpacker(packed.in(other), type) };
};

/** A value that lives in one runtime (its host) and can be asked for from the other. */
function shareableMeaning(host: Runtime, initial: object, forHost: object, forGuest: object): Meaning {
  const [start, decorateHost, decorateGuest] = [meaningOf(initial), meaningOf(forHost), meaningOf(forGuest)];
  // The host's value is marked with the shareable's meaning, so handing that value on refers to
  // the same shareable and not to a copy of its members. `meaning` is declared further down, which
  // works because this function runs only once somebody calls `in`.
  const atHost = builtOnce(() => {
    const value = host.global.__shareableHostUnpacker(start.in(host), decorateHost.in(host));
    if (value && typeof value === 'object') mark(Object.assign(value, { __serializableRef: true }), meaning);
    return value;
  });
  const meaning: Meaning = {
    // The host gets the value itself. The guest gets what its unpacker makes of the host's id and
    // a reference to this meaning, through which it can ask the host later.
    in: (other) =>
      other === host
        ? atHost.in(host)
        : other.global.__shareableGuestUnpacker(host.id, refer(other, meaning), decorateGuest.in(other)),
  };
  return meaning;
}

/** A value that both runtimes read and write. */
function synchronizableMeaning(value: Any, isFixed: boolean): Meaning {
  // A fixed value is held as it is. Any other is held as a meaning, so that each read can build it
  // for the runtime that asks; `read` and `write` in `nativeHalf` have to keep to the same split.
  const meaning: Meaning = {
    isFixed,
    held: isFixed ? value : meaningOf(value),
    in: (other) => other.global.__synchronizableUnpacker(refer(other, meaning), isFixed),
  };
  return meaning;
}

/** What creates references in one runtime. */
function creators(runtime: Runtime) {
  const { make } = runtime;
  // Works in two steps: `build` runs at once, while the reference is created, and the function it
  // returns runs whenever a runtime asks for the value. Looking up meanings belongs in the first
  // step, building values in the second.
  const create =
    (build: (...given: Any[]) => Meaning['in']) =>
    (...given: Any[]) =>
      refer(runtime, { in: build(...given) });
  // Gives the very same value to either runtime, whichever asks.
  const plain = create((value) => () => value);
  return {
    ...Object.fromEntries(
      ['String', 'Number', 'Boolean', 'BigInt', 'HostObject', 'ArrayBuffer'].map((type) => [
        `createSerializable${type}`,
        plain,
      ]),
    ),
    createSerializableUndefined: () => plain(undefined),
    createSerializableNull: () => plain(null),
    createSerializableObject: (members: Any, isPersistent: boolean, source?: object) =>
      refer(runtime, objectMeaning(members, isPersistent, source)),
    createSerializableWorklet: (members: Any) => refer(runtime, workletMeaning(members)),
    // Functions land in the first branch too, since their `typeof` isn't 'object', and are passed
    // on as they are. Only an object that carries `__workletHash` becomes a worklet.
    createSerializableLEGACY(value: Any, source?: object) {
      if (!value || typeof value !== 'object') return plain(value);
      const isWorklet = '__workletHash' in value;
      return refer(runtime, isWorklet ? workletMeaning(value) : objectMeaning(value, false, source));
    },
    createSerializableTurboModuleLike: (_members: object, prototype: object) =>
      plain(Object.create(prototype)),
    createSerializableArray: (references: object[], isPersistent: boolean) =>
      refer(runtime, arrayMeaning(references, isPersistent)),
    createSerializableMap: create((names, values) => {
      // Names and values are parallel lists: the key at index 2 gets the item at index 2, so both
      // must have the same length.
      const [keys, items] = [meaningsOf(names), meaningsOf(values)];
      return (other) => other.make.map(keys.map((key, i) => [key.in(other), items[i]!.in(other)]));
    }),
    createSerializableSet: create((values) => {
      const items = meaningsOf(values);
      return (other) => other.make.set(items.map((item) => item.in(other)));
    }),
    createSerializableError: create(
      (...given) =>
        (other) =>
          other.make.error(...given),
    ),
    createSerializableRegExp: create(
      (...given) =>
        (other) =>
          other.make.regexp(...given),
    ),
    createSerializableArrayBufferView: create(
      (...given) =>
        (other) =>
          other.make.view(...given),
    ),
    createSerializableNonWorkletFunction: (work: (...given: Any[]) => Any, name: string) =>
      refer(runtime, functionMeaning(runtime, work, name)),
    createCustomSerializable: (data: object, type: number) => refer(runtime, customMeaning(data, type)),
    createShareable(hostId: number, initial: object, isAtOnce: boolean, forHost: object, forGuest: object) {
      const host = runtimes[hostId]!;
      const meaning = shareableMeaning(host, initial, forHost, forGuest);
      // Builds the host's value now; otherwise it comes into being when the host is first asked
      // for it.
      if (isAtOnce) meaning.in(host);
      return refer(runtime, meaning);
    },
    createSynchronizable: (value: Any, isFixed: boolean) =>
      refer(runtime, synchronizableMeaning(value, isFixed)),
    makeError: make.error,
  };
}

/** What the native half offers to the packages' JavaScript in one runtime. */
function nativeHalf(runtime: Runtime) {
  // `makeError` is taken out here so that it isn't offered to JavaScript along with the creators.
  const { makeError, ...create } = creators(runtime);
  // Runs a worklet in the other runtime while the caller waits. The worklet takes no arguments and
  // must return a reference, whose meaning is then built for the calling runtime.
  const callIn = (other: Runtime, worklet: object) => {
    try {
      return meaningOf(meaningOf(worklet).in(other)()).in(runtime);
    } catch (error) {
      // The caught error belongs to the other scope, so the caller gets a new one of its own.
      // After `throw 'x'` there is no name or message to read, and the new error has the name
      // 'Error' and the message 'x'.
      const { name = 'Error', message = String(error), stack } = error as Error;
      throw makeError(name, message, stack);
    }
  };
  const read = (reference: object) => {
    const { held, isFixed } = meaningOf(reference);
    return isFixed ? held : held.in(runtime);
  };
  const write = (reference: object, value: Any) => {
    const meaning = meaningOf(reference);
    meaning.held = meaning.isFixed ? value : meaningOf(value);
  };
  return {
    ...create,
    registerCustomSerializable(determine: object, pack: object, unpack: object, type: number) {
      const functions = Object.entries({ determine, pack, unpack }).map(([name, worklet]) => [
        name,
        meaningOf(worklet).in(ui),
      ]);
      // The registry lives on the UI runtime's global and is made at the first registration. It
      // and its entries come from `ui.make`, so they are objects of that scope.
      ui.global.__customSerializationRegistry ??= ui.make.array([]);
      ui.global.__customSerializationRegistry[type] = Object.assign(
        ui.make.object(),
        Object.fromEntries(functions),
      );
    },
    synchronizableGetDirty: read,
    synchronizableGetBlocking: read,
    synchronizableSetDirty: write,
    synchronizableSetBlocking: write,
    scheduleOnRN(work: object, given: object) {
      // The meaning is looked up at once, but the arguments are built in the main runtime only
      // when the call is due. Without any, the function is called with none.
      const values = meaningOf(given);
      soon('call from a worklet', () => meaningOf(work).work!(...(values.in(main) ?? [])));
    },
    scheduleOnUI(worklets: object, given: object) {
      // Both references must come from arrays, as only those have `items`. The lists run in
      // parallel: `works[1]` is called with the arguments in `values[1]`, in a timer of its own.
      const [works, values] = [meaningOf(worklets).items!, meaningOf(given).items!];
      for (const [i, work] of works.entries()) soon('worklet', () => work.in(ui)(...values[i]!.in(ui)));
    },
    scheduleOnRuntimeWithId: (id: number, worklet: object) =>
      soon('worklet', () => meaningOf(worklet).in(runtimes[id]!)()),
    runOnUISync: (worklet: object) => callIn(ui, worklet),
    runOnRuntimeSyncWithId: (id: number, worklet: object) => callIn(runtimes[id]!, worklet),
    handlePromise(settle: Any, value: object) {
      const result = meaningOf(value);
      // A `settle` that is a reference with `work` is called later, with the result built for the
      // main runtime. Any other is a plain function of the calling runtime and is called at once.
      const work = isReference(settle) && meaningOf(settle).work;
      if (work) soon('promise of a worklet', () => work(result.in(main)));
      else settle(result.in(runtime));
    },
    reportFatalErrorOnJS: (message: string, stack: string, name: string) =>
      fault(`worklet ${name}: ${message}\n${stack}`),
    /** The code, the place and the name of each function. */
    loadUnpackersWithCode(...given: string[]) {
      // Takes every third string, so of six it runs those at 0 and 3. Each must evaluate to a
      // function, which is called right away.
      for (let i = 0; i < given.length; i += 3) runOnUi(given[i]!)();
    },
    getStaticFeatureFlag: () => false,
    isRuntimeAlive: () => true,
    getCurrentThreadId: () => String(runtime.id),
    getUIRuntimeHolder: () => ({}),
    getUISchedulerHolder: () => ({}),
    ...quiet('setDynamicFeatureFlag synchronizableLock synchronizableUnlock'),
  };
}

let frame: ((time: number) => void)[] = [];
/**
 * The first request starts the timer and later ones join its list, so three requests within 8 ms
 * share one frame. The list is replaced before the callbacks run; an animation that asks for its
 * next step from inside one therefore starts a new frame.
 */
function requestFrame(work: (time: number) => void) {
  frame.push(work);
  if (frame.length > 1) return;
  setTimeout(() => {
    const works = frame;
    frame = [];
    for (const each of works) guarded('animation', each)(uptime());
  }, 8);
}

const uiHalf = nativeHalf(ui);
Object.assign(ui.global, {
  global: ui.global,
  __RUNTIME_KIND: 2,
  __RUNTIME_NAME: 'UI',
  __DEV__: true,
  _WORKLET: true,
  __workletsModuleProxy: uiHalf,
  ...Object.fromEntries(
    Object.entries(uiHalf)
      .filter(([name]) => name.startsWith('createSerializable'))
      .map(([name, make]) => [`_${name}`, make]),
  ),
  // Makes a new reference to the same meaning, so both runtimes go on sharing one held value.
  _createSerializableSynchronizable: (reference: object) => refer(ui, meaningOf(reference)),
  evalWithSourceUrl: runOnUi,
  performance: { now: uptime },
  _toString: String,
  __hasNativeState: isReference,
  __isHostObject: () => false,
  HermesInternal: { enqueueJob: runOnUi('(work) => void Promise.resolve().then(work)') },
  // The timer runs outside the UI scope, which has none of its own, and comes back with the id
  // alone.
  _scheduleTimeoutCallback: (delay: number, id: number) =>
    setTimeout(() => ui.global.__runTimeoutCallback(id), delay),
  __nativeRequestAnimationFrame: requestFrame,
  // Reanimated's own
  _getAnimationTimestamp: uptime,
  _updateProps(changes: { shadowNodeWrapper: ShadowNode; updates: Props }[]) {
    for (const { shadowNodeWrapper, updates } of changes) animate(shadowNodeWrapper, updates);
  },
  _dispatchCommand: display.command,
  _measure: ({ view }: Any) => own(display.boxOf(view)) ?? null,
  ...quiet(
    '_log _beginSection _endSection _scheduleOnRuntime _startProfiling _stopProfiling __drainMicrotasks ' +
      '_notifyAboutProgress _notifyAboutEnd _setGestureState _obtainProp _maybeFlushUIUpdatesQueue ' +
      '_registriesLeakCheck',
  ),
});

addModules({
  WorkletsModule: {
    start: nothing,
    // Puts the main runtime's half on the app's global object. Until JavaScript calls this, the
    // app has no `__workletsModuleProxy`, whereas the UI runtime has its own as soon as this
    // module has loaded.
    installTurboModule() {
      Object.assign(globalThis, {
        _WORKLETS_VERSION_CPP: build.versions['react-native-worklets'],
        __workletsModuleProxy: nativeHalf(main),
        __hasNativeState: isReference,
        __isHostObject: () => false,
        evalWithSourceUrl: (code: string) => evaluate(code, 'worklet'),
      });
      return true;
    },
  },
});
