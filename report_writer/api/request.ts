import { readText } from '@/foundation/readText';
import { type SilenceWatch, watchSilence } from '@/foundation/watchSilence';
import { transfer } from '@/platform/transfer';
import type { FormRequest } from '@/platform/transfer/types';
import { messageOf } from '../foundation/errorLog';
import { rwStorage } from '../foundation/rwStorage';
import { Strings } from '../foundation/strings';
import { GetUTCTime } from '../foundation/timeStamps';
import { rwApiSettings } from './settings';

/** The envelope of every answer of the service. */
export interface RWApiResponse<Data = unknown> {
  success: boolean;
  data?: Data | null;
  message?: string;
  status_code?: string | number;
}

export interface ServiceRequest {
  /** A path of `rwEndpoints`, and what follows it. */
  url: string;
  /** POST when absent. */
  method?: 'GET' | 'POST';
  /** Sent as JSON. */
  body?: object;
  /** A multipart form, in place of `body`. */
  form?: FormRequest['parts'];
  signal?: AbortSignal;
}

/** An answer, whatever its status. */
export interface Exchange<Data> {
  status: number;
  answer: RWApiResponse<Data>;
  /** The time from which the next request asks for changes, in UTC by the service's clock. */
  nextSince: string;
}

/** It has no field for the request: errors go to the crash reporter, and the request's headers carry the token. */
export class RequestError extends Error {
  /** Missing when no answer came. */
  readonly status: number | undefined;
  /** Missing when the answer was no JSON. */
  readonly answer: RWApiResponse | undefined;

  constructor(message: string, status?: number, answer?: RWApiResponse) {
    super(message);
    this.name = 'RequestError';
    this.status = status;
    this.answer = answer;
  }
}

/** The limit is on silence, not on the whole request: a big report must get through a slow line. */
const SILENCE_MS = 60_000;
/** The service stores an upload before it answers. After an abort in that time the file would be sent again. */
const STORING_MS = 10 * 60_000;
/** `fetch` reports no progress while it sends, so the time limit grows with the size of the body. */
const SLOWEST_BYTES_PER_MS = 20;

/** A change may be stored a moment after the time that the service gives it. */
const OVERLAP_MS = 10_000;
/** Used where a browser may not read the header `Date` (CORS): the device's clock may be ahead by this much. */
const CLOCK_DOUBT_MS = 10 * 60_000;

function sinceOf(left: number, date: string | null | undefined): string {
  const answered = Date.parse(date ?? '');
  return GetUTCTime(
    Number.isNaN(answered) ? left - CLOCK_DOUBT_MS : answered - Math.max(Date.now() - left, 0) - OVERLAP_MS,
  );
}

async function headersOf(accept: string): Promise<Record<string, string>> {
  const [tokens, userId, isOnline] = await Promise.all([
    rwApiSettings.getTokens(),
    rwApiSettings.getLoggedUserId(),
    rwStorage.getItem(Strings.IS_ONLINE),
  ]);
  return {
    Accept: accept,
    Authorization: `Bearer ${tokens.Authorization}`,
    'api-key': String(tokens.apikey),
    'associate-company': tokens.associate_company,
    'api-platform': 'mobile',
    product: tokens.associate_company,
    'x-user-id': String(userId),
    mode: isOnline === true ? 'online' : 'offline',
    timezone: rwApiSettings.getTimeZone(),
  };
}

function textForm(parts: FormRequest['parts']): FormData {
  const form = new FormData();
  for (const [name, value] of parts) form.append(name, value as string);
  return form;
}

async function exchange(
  url: string,
  headers: Record<string, string>,
  { method = 'POST', body, form }: ServiceRequest,
  firstWaitMs: number,
  limit: SilenceWatch,
): Promise<{ status: number; text: string; date?: string | null }> {
  const { signal } = limit;
  if (form?.some(([, value]) => typeof value !== 'string')) {
    const onProgress = (sent: number, expected: number) =>
      limit.allow(expected > 0 && sent >= expected ? STORING_MS : SILENCE_MS);
    return transfer.sendForm({ url, headers, parts: form, signal, onProgress });
  }
  const json = method === 'POST' && !form ? JSON.stringify(body ?? {}) : undefined;
  limit.allow(firstWaitMs + (json?.length ?? 0) / SLOWEST_BYTES_PER_MS);
  const response = await fetch(url, {
    method,
    // `fetch` sets the content type of a form, which includes the boundary between its parts
    headers: form ? headers : { ...headers, 'Content-Type': 'application/json' },
    body: form && method === 'POST' ? textForm(form) : json,
    signal,
  });
  const text = await readText(response, limit.hear);
  return { status: response.status, text, date: response.headers.get('date') };
}

/** One request. Gives the answer whatever its status; rejects with a `RequestError` when none can be read. */
export async function sendRequest<Data>(
  request: ServiceRequest,
  { accept, firstWaitMs }: { accept: string; firstWaitMs: number },
): Promise<Exchange<Data>> {
  const base = rwApiSettings.getReportWriterBaseUrl();
  // In a browser the bare path would carry the token to the app's own host.
  if (!base) throw new RequestError("The address of the report writer's service is not known");
  const url = `${base.replace(/\/+$/, '')}/${request.url.replaceAll(' ', '%20')}`;
  const headers = await headersOf(accept);
  if (request.signal?.aborted) throw new RequestError('The request was ended');

  const limit = watchSilence(SILENCE_MS, request.signal);
  const ended = new Promise<never>((_, reject) => {
    limit.signal.addEventListener('abort', () =>
      reject(
        new Error(request.signal?.aborted ? 'The request was ended' : 'The service did not answer in time'),
      ),
    );
  });
  const left = Date.now();
  const { status, text, date } = await Promise.race([
    ended,
    exchange(url, headers, request, firstWaitMs, limit),
  ])
    .catch((error) => {
      throw new RequestError(messageOf(error));
    })
    .finally(limit.end);
  try {
    const answer = JSON.parse(text);
    if (answer && typeof answer === 'object') return { status, answer, nextSince: sinceOf(left, date) };
  } catch {
    // not JSON: a proxy's page, or an incomplete answer
  }
  throw new RequestError(`The answer with status ${status} cannot be read`, status);
}
