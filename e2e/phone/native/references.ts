// Values that pass between the app's runtime and the one of its animations. A value crosses as a reference; what the
// reference stands for is built anew in the runtime that asks for it.

/** An object must belong to the scope that receives it. */
const MAKERS = `({
  object: () => ({}),
  array: (items) => Array.from(items),
  map: (entries) => new Map(entries),
  set: (items) => new Set(items),
  error: (name, message, stack) => Object.assign(new Error(message), { name, stack }),
  regexp: (source, flags) => new RegExp(source, flags),
  view: (type, buffer, offset, length) => new globalThis[type](buffer, offset, length),
})`;

// biome-ignore lint/suspicious/noExplicitAny: values of any kind cross over
export type Any = any;

export interface Runtime {
  id: number;
  global: Record<string, Any>;
  make: Record<'object' | 'array' | 'map' | 'set' | 'error' | 'regexp' | 'view', (...given: Any[]) => Any>;
}

export const createRuntime = (id: number, run: (code: string) => Any): Runtime => ({
  id,
  global: run('globalThis'),
  make: run(MAKERS),
});

export interface Meaning {
  /** The value in that runtime. */
  in(runtime: Runtime): Any;
  /** Of an array: its elements. */
  items?: Meaning[];
  /** Of a function that stays where it is: the function. */
  work?: (...given: Any[]) => Any;
  /** Of a value that both runtimes write: what it is now. */
  held?: Any;
  isFixed?: boolean;
}

const meanings = new WeakMap<object, Meaning>();
const UNDEFINED: Meaning = { in: () => undefined };

export const isReference = (value: object) => meanings.has(value);

/** Lets a value itself serve as the reference to it. */
export const mark = (value: object, meaning: Meaning) => void meanings.set(value, meaning);

export function refer(runtime: Runtime, meaning: Meaning): object {
  const reference = Object.assign(runtime.make.object(), { __serializableRef: true });
  meanings.set(reference, meaning);
  return reference;
}

export function meaningOf(reference: object | undefined): Meaning {
  if (reference === undefined) return UNDEFINED;
  const meaning = reference && meanings.get(reference);
  if (!meaning) throw new Error(`no reference of the worklets: ${typeof reference}`);
  return meaning;
}

export const meaningsOf = (references: Iterable<object>) => Array.from(references, meaningOf);

/** The same object each time that a runtime asks. */
export function builtOnce(make: (runtime: Runtime) => Any): Meaning {
  const kept = new Map<Runtime, Any>();
  return {
    in(runtime) {
      if (!kept.has(runtime)) kept.set(runtime, make(runtime));
      return kept.get(runtime);
    },
  };
}

export function objectMeaning(
  members: Record<string, object>,
  isPersistent = false,
  source?: object,
): Meaning {
  const parts = Object.entries(members).map(([name, reference]) => [name, meaningOf(reference)] as const);
  const make = (runtime: Runtime) => {
    const object = runtime.make.object();
    for (const [name, part] of parts) object[name] = part.in(runtime);
    if (source && meanings.has(source)) meanings.set(object, meaningOf(source));
    return object;
  };
  return isPersistent ? builtOnce(make) : { in: make };
}

export function workletMeaning(members: Record<string, object>): Meaning {
  const closure = objectMeaning(members);
  return builtOnce((runtime) => runtime.global.__valueUnpacker(closure.in(runtime), 'Worklet'));
}
