import { messageOf } from '../foundation/errorLog';
import { ErrorLogHandler } from './errorReports';
import { type Exchange, RequestError, type RWApiResponse, sendRequest } from './request';

/** For a first byte, while an inspector looks at the screen. */
const PATIENCE_MS = 15_000;

/**
 * The request of a task that a screen waits for. The status decides, not `success`: outside 200 to 299 it
 * rejects with a `RequestError`. It reports nothing; `CatchErrorHandler` does.
 */
export async function Caller<Data>(
  method: 'GET' | 'POST',
  url: string,
  body?: object,
  signal?: AbortSignal,
  firstWaitMs = PATIENCE_MS,
): Promise<Pick<Exchange<Data>, 'status' | 'nextSince'> & { data: RWApiResponse<Data> }> {
  const { status, answer, nextSince } = await sendRequest<Data>(
    { method, url, body, signal },
    { accept: 'multipart/form-data', firstWaitMs },
  );
  if (status < 200 || status > 299)
    throw new RequestError(`Request failed with status code ${status}`, status, answer);
  return { status, data: answer, nextSince };
}

/** Reports what `Caller` has rejected with. Never rejects. */
export function CatchErrorHandler(url: string, error: unknown, body?: object): Promise<void> {
  const { status, answer } = error instanceof RequestError ? error : new RequestError('');
  return ErrorLogHandler({ url, body }, { message: messageOf(error), status, answer }, answer !== undefined);
}
