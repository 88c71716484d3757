import { logError } from '@/foundation/logger';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';
import { callWithoutRetry, OfficeRequestError, type RequestOptions } from './apiClient';

/** What the caller of a request gets when it fails; the failure is in the log by then. */
export const reject = (error: unknown): never => {
  throw error;
};
export const nothing = (): undefined => undefined;
export const emptyList = (): never[] => [];

/** For `read`: takes the answer for what the caller expects, without looking at it. */
// biome-ignore lint/suspicious/noExplicitAny: the caller's type holds
export const unchecked = (answer: any): any => answer;

/** The office itself has refused the request. */
export const isRefused = (error: unknown): boolean =>
  error instanceof OfficeRequestError && Math.floor((error.status ?? 0) / 100) === 4;

/** Whether the office may have carried out a failed request: the answer alone was lost, or said nothing. */
export const mayBeDone = (error: unknown): boolean => error !== 'Offline' && !isRefused(error);

/** The address of one record. Without an id it would be that of the whole collection. */
export function recordUrl(collection: string, id: string | number | undefined): string {
  if (!id) throw new Error(`No id given for ${collection}`);
  return `${collection}/${encodeURIComponent(id)}`;
}

type QueryValue = string | number | null | undefined;

/** The query of a request. A field without a value is left out, an empty text is not, and a list repeats its name. */
export const queryOf = (fields: Record<string, QueryValue | readonly QueryValue[]>): string =>
  Object.entries(fields)
    .flatMap(([name, values]) =>
      [values].flat().flatMap((value) => (value == null ? [] : `${name}=${encodeURIComponent(value)}`)),
    )
    .join('&');

export interface OfficeRequest<Answer, Otherwise> extends RequestOptions {
  onFailure: (error: unknown) => Otherwise;
  /** Reads the service's answer into a record of the app; what it throws is a failure of the request. */
  // biome-ignore lint/suspicious/noExplicitAny: what the service sends is known only here
  read: (answer: any, companyKey: string) => Answer | Promise<Answer>;
  /** Stands before the error in the log, when it is not the request's name with the usual words. */
  logText?: string;
  logTag?: string;
}

/** What a user has typed stands in plain parameters; ids and conditions in those that begin with "$". */
const withoutTypedTexts = (error: unknown) =>
  String(error).replace(/([?&][^$=&][^=&]*=)[^&]*?(?=&| : Error|$)/g, '$1…');

async function ask<Answer, Otherwise>(
  method: 'GET' | 'POST' | 'PUT' | 'DELETE',
  name: string,
  buildUrl: (companyKey: string) => string,
  body: unknown,
  request: OfficeRequest<Answer, Otherwise>,
): Promise<Answer | Otherwise> {
  const { onFailure, read, signal, logText = `${name} api call error => `, logTag } = request;
  try {
    const companyKey = await getCompanyKey();
    const url = buildUrl(companyKey);
    const answer =
      method === 'GET' || method === 'DELETE'
        ? await (await callWithoutRetry(method, url, body, { signal })).json()
        : await callWithoutRetry(method, url, body, { signal });
    return await read(answer, companyKey);
  } catch (error) {
    logError(logText + withoutTypedTexts(error), logTag);
    return onFailure(error);
  }
}

/**
 * A request to the office service of the signed-in company, whose key `buildUrl` takes. Gives what `read` makes
 * of the answer's JSON.
 */
export const officeGet = <Answer, Otherwise>(
  name: string,
  buildUrl: (companyKey: string) => string,
  request: OfficeRequest<Answer, Otherwise>,
) => ask('GET', name, buildUrl, undefined, request);

const withBody =
  (method: 'POST' | 'PUT' | 'DELETE') =>
  <Answer, Otherwise>(
    name: string,
    buildUrl: (companyKey: string) => string,
    body: unknown,
    request: OfficeRequest<Answer, Otherwise>,
  ) =>
    ask(method, name, buildUrl, body, request);

export const officePost = withBody('POST');
export const officePut = withBody('PUT');
export const officeDelete = withBody('DELETE');
