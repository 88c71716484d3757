/** A value that has changed, at its path in SQLite's notation: `$.inspectiontemplates[0].name`. */
interface Difference {
  path: string;
  value: unknown;
}

/** A node with more differences than this is replaced as a whole. */
const MOST = 16;

type Node = Record<string, unknown>;

const isPlain = (value: unknown): value is Node =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** The keys whose values differ, each with its step of the path. Nothing when setting these would not be enough. */
function changedKeys(before: unknown, after: unknown): [key: string, step: string][] | undefined {
  const areLists = Array.isArray(before) && Array.isArray(after) && before.length === after.length;
  if (!areLists && !(isPlain(before) && isPlain(after))) return undefined;
  const [old, now] = [before as Node, after as Node];
  const keys = [...new Set([...Object.keys(old), ...Object.keys(now)])].filter(
    (key) => old[key] !== now[key],
  );
  if (keys.some((key) => now[key] === undefined || !/^\w+$/.test(key))) return undefined;
  return keys.map((key) => [key, areLists ? `[${key}]` : `.${key}`]);
}

/** What must be set in the JSON of `before` to make it that of `after`. Nodes that kept their identity are not read. */
export function differences(before: unknown, after: unknown, path = '$'): Difference[] {
  const found = changedKeys(before, after)?.flatMap(([key, step]) =>
    differences((before as Node)[key], (after as Node)[key], path + step),
  );
  return found && found.length <= MOST ? found : [{ path, value: after }];
}
