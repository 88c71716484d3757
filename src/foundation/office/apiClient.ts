import { logError } from '@/foundation/logger';
import { getAccessToken } from '@/foundation/storage/sessionGetters';
import { network } from '@/platform/network';
import { getApiDomain } from './remoteConfig';

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

/** An `AbortController` fits. */
export interface RequestOptions {
  signal?: AbortSignal;
  /** In place of the stored access token. */
  token?: string;
  /** The caller ends the request by `signal`. Otherwise it has a minute for its whole answer. */
  hasOwnLimit?: boolean;
}

/** What a request ends in, unless the device was offline. */
export class OfficeRequestError extends Error {
  /** The status of the answer; missing when there was none. */
  readonly status: number | undefined;
  /** The JSON of an answer with a status from 400 to 499. */
  readonly answer: unknown;

  constructor(operation: string, url: string, status?: number, answer?: unknown) {
    super(`Failed to call API ${operation} tryCatch ==> ${url} : Error ===> : {}`);
    this.name = 'OfficeRequestError';
    this.status = status;
    this.answer = answer;
  }
}

export const isNotFound = (error: unknown): boolean =>
  error instanceof OfficeRequestError && error.status === 404;

/** Covers the body too, which the caller may still be reading. */
const TIME_LIMIT_MS = 60_000;

const timeLimited = ({ signal, hasOwnLimit }: RequestOptions = {}): AbortSignal | undefined =>
  hasOwnLimit ? signal : AbortSignal.any([AbortSignal.timeout(TIME_LIMIT_MS), ...(signal ? [signal] : [])]);

/** Query texts hold blanks, braces and line breaks, which platforms treat differently. Escapes stay as they are. */
const wireForm = (url: string) => encodeURI(url).replace(/%25(?=[\da-f]{2})/gi, '%');

/** Without the remote settings an address would lead to the web app's own host, which must not get the token. */
export function requireHost(url: string): void {
  if (!/^https?:\/\/[^/]/i.test(url)) throw new Error('The address has no host');
}

async function send(
  method: Method,
  url: string,
  body?: unknown,
  options?: RequestOptions,
): Promise<Response> {
  requireHost(url);
  const token = options?.token ?? (await getAccessToken());
  const response = await fetch(wireForm(url), {
    method,
    headers: {
      Accept: 'application/json',
      'Content-Type': 'application/json',
      Authorization: `Bearer ${token}`,
    },
    // a GET with a body is refused by fetch itself
    body: method === 'GET' || body === undefined || body === null ? undefined : JSON.stringify(body),
    signal: timeLimited(options),
  });
  // a gateway's 502 to 504 says that the office itself did not answer
  if (response.status < 502) network.noteAnswer();
  return response;
}

function requireConnection(): void {
  const connected = network.current()?.connected;
  if (connected) return;
  logError(` in callWithoutRetry Offline :${connected}:`);
  throw 'Offline';
}

/**
 * One authorised request to the office service. Only status 200 is a success: GET and DELETE then give the
 * answer itself, POST and PUT its body. Without a connection it rejects with the text "Offline".
 */
export function callWithoutRetry(
  method: 'GET' | 'DELETE',
  url: string,
  body?: unknown,
  options?: RequestOptions,
): Promise<Response>;
export function callWithoutRetry(
  method: 'POST' | 'PUT',
  url: string,
  body?: unknown,
  options?: RequestOptions,
  // biome-ignore lint/suspicious/noExplicitAny: an answer's shape is the caller's knowledge
): Promise<any>;
export async function callWithoutRetry(
  method: Method,
  url: string,
  body?: unknown,
  options?: RequestOptions,
): Promise<unknown> {
  requireConnection();
  let status: number | undefined;
  let refusal: unknown;
  try {
    const response = await send(method, url, body, options);
    status = response.status;
    if (status >= 400 && status < 500) refusal = await response.json().catch(() => undefined);
    // A proxy in front of the office answers 404 too while it is out of order, mostly without JSON.
    if (status === 404 && refusal === undefined) status = 503;
    if (status === 200) return method === 'GET' || method === 'DELETE' ? response : await response.json();
  } catch {
    // ends like any other failure
  }
  throw new OfficeRequestError('callWithoutRetry', url, status, refusal);
}

export const getWithAccessToken = (
  url: string,
  body?: unknown,
  options?: RequestOptions,
): Promise<Response> => callWithoutRetry('GET', url, body, options);
export const callPutAPI = <T>(url: string, body?: unknown, options?: RequestOptions): Promise<T> =>
  callWithoutRetry('PUT', url, body, options);

/** Gives the status of the answer, whatever it is. A web page with status 200 is not the office's and counts as 503. */
async function callVerifyAccessToken(
  method: Method,
  url: string,
  body?: unknown,
  options?: RequestOptions,
): Promise<number> {
  requireConnection();
  try {
    const response = await send(method, url, body, options);
    // While the office is down for an update, its host may answer everything with a page that says so.
    const isPage = response.status === 200 && /^\s*</.test(await response.text());
    return isPage ? 503 : response.status;
  } catch {
    throw new OfficeRequestError('callVerifyAccessToken', url);
  }
}

export const getWithAccessTokenVerification = (url: string, body?: unknown, options?: RequestOptions) =>
  callVerifyAccessToken('GET', url, body, options);

/** For the geocoding service, whose addresses carry their own key. Gives nothing when it fails. */
export async function getWithMapBoxAccessToken<T>(
  url: string,
  options?: RequestOptions,
): Promise<T | undefined> {
  try {
    const response = await fetch(wireForm(url), { signal: timeLimited(options) });
    if (!response.ok) throw new Error(`Status ${response.status}`);
    return (await response.json()) as T;
  } catch (error) {
    logError(` in getWithMapBoxAccessToken : ${error}`);
    return undefined;
  }
}

export const getBaseUrl = (companyKey: string) => `${getApiDomain(companyKey)}/${companyKey}`;
export const getApiBaseUrl = (companyKey: string) => `${getBaseUrl(companyKey)}/api`;
export const getPropertyImageUrl = (companyKey: string, file: string | number) =>
  `${getBaseUrl(companyKey)}/propertyphoto/file/${file}`;

const below = (path: string) => (companyKey: string) => getApiBaseUrl(companyKey) + path;

export const getAllInspectionsBaseUrl = below('/orders');
export const getOrderBaseUrl = below('/order');
export const getEventBaseUrl = below('/event');
export const getRadonBaseUrl = below('/radon');
export const getCouponBaseUrl = below('/coupon');
export const getEditNoteUrl = below('/order-note');
export const getAddNoteUrl = below('/add-note');
export const getPaymentUrl = below('/order-payment');
export const getControlsDetailUrl = below('/fetch-multi-custom-widget-value');
export const getFastSearchInspectionUrlV2 = below('/inspection-search-v2');
export const getFastSearchPeopleUrl = below('/people-search');
export const getSearchableOrdersUrl = below('/get-searchable-order');
export const getAvailableTimeSlotsUrl = below('');
export const getInspectionFilterUrl = below('');
