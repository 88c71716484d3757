// What Hermes offers: V8 without the parts that Hermes lacks.
import { device, fault } from './outside';

/**
 * Each entry is an owner and the names to delete from it. The prototype that all typed arrays
 * share has no global name, so it is reached through Uint8Array's. Intl keeps just the names in
 * the pattern.
 */
const unknownToHermes: [owner: object, ...names: string[]][] = [
  [Array, 'fromAsync'],
  [Array.prototype, 'toSorted'],
  [Object.getPrototypeOf(Uint8Array.prototype), 'toSorted'],
  [RegExp, 'escape'],
  [Uint8Array, 'fromBase64', 'fromHex'],
  [Uint8Array.prototype, 'toBase64', 'toHex'],
  [ArrayBuffer.prototype, 'transfer', 'transferToFixedLength'],
  [globalThis, 'SharedArrayBuffer', 'Atomics', 'WebAssembly', 'console'],
  [
    Intl,
    ...Object.getOwnPropertyNames(Intl).filter(
      (name) => !/^(Collator|DateTimeFormat|NumberFormat|getCanonicalLocales)$/.test(name),
    ),
  ],
];
for (const [owner, ...names] of unknownToHermes)
  for (const name of names) Reflect.deleteProperty(owner, name);

// ISO dates, and what toString() and toUTCString() write; not "12/26/2026"
const READABLE =
  /^[+-]?\d{4,6}(-\d\d){0,2}([T ]\d\d:\d\d(:\d\d(\.\d+)?)?\s?(Z|[+-]\d\d:?\d\d)?)?$|^\w{3},? \w{3} \d\d \d{4}|^\w{3}, \d\d \w{3} \d{4} \d\d:\d\d:\d\d/;

/**
 * Kept under another name, because the global Date is replaced below, and `parse` and `now` would
 * otherwise call themselves.
 */
const EngineDate = Date;
/**
 * V8 reads "12/26/2026", but the pattern refuses it: that is a fault and gives NaN. "2026-12-26"
 * passes. Text that V8 cannot read either is NaN without a fault.
 */
const parse = (text: string) => {
  const time = EngineDate.parse(text);
  if (Number.isNaN(time) || READABLE.test(text)) return time;
  fault(`Hermes cannot read the date "${text}"`);
  return Number.NaN;
};

const now = () => EngineDate.now() + device.aheadMs;

class HermesDate extends EngineDate {
  constructor(...given: unknown[]) {
    const [first] = given;
    // Without arguments the shifted clock counts, as in Date.now(). Just a single string is parsed
    // here; numbers, dates and separate parts go on unchanged.
    if (given.length === 0) super(now());
    else super(...((given.length === 1 && typeof first === 'string' ? [parse(first)] : given) as []));
  }
  static override now = now;
  static override parse = parse;
}
globalThis.Date = Object.defineProperty(HermesDate, 'name', { value: 'Date' }) as DateConstructor;
