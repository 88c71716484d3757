import { logError } from '@/foundation/logger';
import { jobQueue } from '@/platform/jobQueue';
import { keyValue } from '@/platform/keyValue';
import { vault } from '@/platform/vault';
import * as keys from './storageKeys';

const SEALED: ReadonlySet<string> = new Set([
  keys.QAV_API_ACCESS_TOKEN_KEY,
  keys.QAV_API_REFRESH_TOKEN_KEY,
  keys.PERSISTED_STATE,
]);

const KEPT_BY_REMOVE_MULTI_ITEM: ReadonlySet<string> = new Set([
  keys.PAY_AT_CLOSE_FEE,
  keys.QAV_API_ACCESS_TOKEN_KEY,
  keys.MAP_OR_CAL_VIEW_TOGGLE,
  keys.USER_ID_INT,
  keys.OFFICE_ID,
  keys.FCM_TOKEN_ASYNC_STORAGE,
  keys.PAY_AT_CLOSE_STATUS,
  keys.COMPANY_KEY,
  keys.PERSISTED_STATE,
  keys.USER_PERMISSION_FOR_NOTIFICATION,
  keys.USER_ID,
]);

// Sealing takes a moment, in which the next read or removal would overtake the write: they wait for it.
const inOrder = jobQueue();
const untilSealed = () => inOrder(async () => {});

/**
 * Like `getData`, but rejects when the store can't be read. For callers that would take a stored value for missing, and
 * then replace it or end the session.
 */
export async function readData(key: string): Promise<string | null> {
  if (!SEALED.has(key)) return keyValue.get(key);
  await untilSealed();
  const sealed = await keyValue.get(key);
  return sealed === null ? null : vault.open(sealed);
}

function write(key: string, text: string): Promise<void> {
  if (!SEALED.has(key)) return keyValue.set(key, text);
  return inOrder(async () => keyValue.set(key, await vault.seal(text)));
}

async function readJson(key: string): Promise<unknown> {
  const text = await readData(key);
  if (text === null) return null;
  try {
    return JSON.parse(text);
  } catch {
    // the parser's own message would quote what is stored
    throw new SyntaxError(`${key} holds no JSON`);
  }
}

export async function getData(key: string): Promise<string | null> {
  try {
    return await readData(key);
  } catch (error) {
    logError(`in getData: ${error}`);
    return null;
  }
}

/** Like `getObjectData`, but rejects when the store can't be read, as `readData` does. */
export const readObjectData = <T = unknown>(key: string): Promise<T | null> =>
  readJson(key).catch((error) => {
    if (!(error instanceof SyntaxError)) throw error;
    logError(`in readObjectData: ${error}`);
    return null;
  }) as Promise<T | null>;

/** Does not wait for the write; a later read sees it. A missing value leaves the old one in place. */
export function setData(key: string, text: string | null | undefined): void {
  if (text === null || text === undefined) return;
  write(key, text).catch((error) => logError(`in setData: ${error}`));
}

export async function getObjectData<T = unknown>(key: string): Promise<T | null> {
  try {
    return (await readJson(key)) as T | null;
  } catch (error) {
    logError(`in getObjectData: ${error}`);
    return null;
  }
}

/** Like `setData`, for any value that has a JSON form; false, 0 and "" are values too. */
export function setObjectData(key: string, value: unknown): void {
  if (value === null || value === undefined) return;
  try {
    write(key, JSON.stringify(value)).catch((error) => logError(`in setObjectData: ${error}`));
  } catch (error) {
    logError(`in setObjectData: ${error}`);
  }
}

export async function getMapData<K = string, V = unknown>(key: string): Promise<Map<K, V> | null> {
  try {
    const pairs = await readJson(key);
    return pairs === null ? null : new Map(pairs as [K, V][]);
  } catch (error) {
    logError('Reading the map from the store failed', error);
    return null;
  }
}

export async function setMapData<K, V>(key: string, map: Map<K, V>): Promise<void> {
  try {
    await write(key, JSON.stringify([...map]));
  } catch (error) {
    logError('Storing the map failed', error);
  }
}

/** Rejects when the store fails: callers rely on the key being gone. */
export async function removeSetItem(key: string): Promise<void> {
  await untilSealed();
  await keyValue.remove([key]);
}

/** Removes every key that begins with one of the prefixes. Rejects when the store fails. */
export async function removeByPrefix(prefixes: readonly string[]): Promise<void> {
  const stored = await keyValue.keys();
  await keyValue.remove(stored.filter((key) => prefixes.some((prefix) => key.startsWith(prefix))));
}

/** Clears the store down to what outlives a change of company: the session's identity and a few marks. */
export async function removeMultiItem(): Promise<void> {
  try {
    await untilSealed();
    const stored = await keyValue.keys();
    await keyValue.remove(stored.filter((key) => !KEPT_BY_REMOVE_MULTI_ITEM.has(key)));
  } catch (error) {
    logError(`ERROR in removeEntries: ${error}`);
  }
}
