import { logError } from '@/foundation/logger';
import { getConfigFromFirebase } from '@/foundation/office/remoteConfig';
import { device } from '@/platform/device';
import { keyValue } from '@/platform/keyValue';
import { vault } from '@/platform/vault';

/** The product's name at the service. */
const ASSOCIATE_COMPANY = 'QAV';
const TOKEN_KEY = 'accessToken';
const TIME_LIMIT_MS = 60_000;

/** What the token exchange has brought. */
interface TokenRecord {
  company_key: string;
  data: string;
}

/** The token is a secret: it lies sealed on the device. */
export const storeToken = async (record: TokenRecord): Promise<void> =>
  keyValue.set(TOKEN_KEY, await vault.seal(JSON.stringify(record)));

async function readToken(): Promise<TokenRecord | null> {
  const sealed = await keyValue.get(TOKEN_KEY);
  if (!sealed) return null;
  try {
    return JSON.parse(await vault.open(sealed));
  } catch {
    return null; // sealed with a key that the device has lost: the next exchange replaces it
  }
}

interface Answer<Data> {
  success: boolean;
  data?: Data | null;
}

/**
 * One request to the report writer's service. Gives what it answers, true when it has done its work and
 * answers nothing, false when it refuses. Rejects without an answer.
 */
export async function APICall<Data>(
  url: string,
  body: object | FormData,
  signal?: AbortSignal,
): Promise<Data | boolean> {
  const token = await readToken();
  const isForm = body instanceof FormData;
  const response = await fetch(getConfigFromFirebase('RW_PRODUCTION') + url, {
    method: 'POST',
    headers: {
      Accept: 'application/json',
      // a form's type names the boundary of its parts, which only `fetch` knows
      ...(!isForm && { 'Content-Type': 'application/json' }),
      Authorization: `Bearer ${token?.data ?? null}`,
      'api-key': String(token?.company_key ?? null),
      'associate-company': ASSOCIATE_COMPANY,
      'api-platform': 'mobile',
      product: ASSOCIATE_COMPANY,
      'x-user-id': String(await keyValue.get('USER_DATA_ID')),
      mode: 'online',
      timezone: device.timeZone(),
    },
    body: isForm ? body : JSON.stringify(body),
    signal: AbortSignal.any([AbortSignal.timeout(TIME_LIMIT_MS), ...(signal ? [signal] : [])]),
  });
  const { success, data }: Answer<Data> = await response.json();
  if (success === true) return data || true;
  logError(`${url} is refused with status ${response.status}`, 'APICall');
  return false;
}
