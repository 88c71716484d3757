import { setErrorFileUploader } from '../foundation/errorLog';
import { rwEndpoints } from './endpoints';
import { ErrorLogHandler, type ServerTag } from './errorReports';
import { type Exchange, type RWApiResponse, type ServiceRequest, sendRequest } from './request';

type ApiRequest = ServiceRequest & { server?: ServerTag };

const INTERNAL = '500 Internal App Error';

interface Answer<Data> extends RWApiResponse<Data>, Pick<Exchange<Data>, 'status' | 'nextSince'> {
  /** The service says no. A gateway that answers in its place with a good status says neither yes nor no. */
  isRefusal: boolean;
}

/**
 * The service's answer and its HTTP status. Only `success` says whether the service did the work. A refusal
 * is reported and resolves; without a readable answer it rejects with a `RequestError`.
 */
export async function askService<Data>(request: ApiRequest): Promise<Answer<Data>> {
  const { status, answer, nextSince } = await sendRequest<Data>(request, {
    accept: 'application/json',
    firstWaitMs: 60_000,
  }).catch(async (error) => {
    const failure = {
      stack: String(error),
      message: 'Error from RW Application',
      status_code: INTERNAL,
      status: INTERNAL,
    };
    if (!request.signal?.aborted) await ErrorLogHandler(request, failure, false);
    throw error;
  });
  const success = answer.success === true;
  if (!success) await ErrorLogHandler(request, answer, true);
  const isRefusal = !success && (answer.success === false || status >= 400);
  return { ...answer, success, isRefusal, status, nextSince };
}

/** `askService` for callers that need only the payload: true when there is none, false for a refusal. */
export async function APICall<Data>(request: ApiRequest): Promise<Data | boolean> {
  const { success, data } = await askService<Data>(request);
  return success && data ? data : success;
}

setErrorFileUploader(async (file, signal) => {
  const { data } = await askService<{ online_url?: string }>({
    url: rwEndpoints.UPLOAD_ERROR_LOG_FILE,
    form: [
      ['file', file],
      ['filename', file.name],
    ],
    signal,
  });
  return data?.online_url ?? '';
});
