import { crash } from '@/platform/telemetry';
import { newUuid } from '@/platform/uuid';
import { LONGEST_REPORT, logFailure, reportAsFile } from '../foundation/errorLog';
import { rowStamp } from '../foundation/timeStamps';
import type { ServiceRequest } from './request';
import { rwApiSettings } from './settings';

/** Only names the server in the record of a failed call; every request goes to the same service. */
export type ServerTag = 'RW' | 'BASE';

const TOKEN_FIELDS = new Set(['parent_company_token', 'qav_access_token', 'qav_refresh_token']);

/** What was sent, as JSON: without tokens, and files by name only. */
function loggableBody({ method, body, form }: ServiceRequest): string | null {
  const fields = form?.map(
    ([name, value]) => [name, typeof value === 'string' ? value : value.name] as const,
  );
  if (method === 'GET' || !(fields ?? body)) return null;
  const shown = (fields ?? Object.entries(body ?? {})).filter(([name]) => !TOKEN_FIELDS.has(name));
  return JSON.stringify(Object.fromEntries(shown));
}

/** Hands the record of a failed call to the crash reporter; with a long `input`, as a file. Never rejects. */
export async function reportRecord(
  record: object,
  input: string | null,
  signal?: AbortSignal,
): Promise<void> {
  try {
    const text = JSON.stringify(record);
    if ((input?.length ?? 0) > LONGEST_REPORT) return await reportAsFile(text, signal);
    crash.log(text);
    crash.setAttributes({ apiErrorsFormData: text });
  } catch (error) {
    crash.record(error);
  }
}

/**
 * Reports a failed call. One that got no answer is reported without its body: that may be a whole report,
 * and its file could not be uploaded either. Never rejects.
 */
export async function ErrorLogHandler(
  request: ServiceRequest & { server?: ServerTag },
  failure: object,
  wasAnswered: boolean,
): Promise<void> {
  try {
    const input_param = wasAnswered ? loggableBody(request) : null;
    const error = JSON.stringify(failure);
    const record = {
      uuid: newUuid(),
      company_id: (await rwApiSettings.getTokens()).apikey,
      user_id: 0,
      role_id: '',
      member_id: '',
      server: request.server ?? 'RW',
      inspection_id: '',
      api_endpoint: request.url,
      input_param,
      environment_url: rwApiSettings.getReportWriterBaseUrl(),
      error_code: error,
      error_trace: error,
      updated_at: rowStamp(),
      sync_status: 0,
    };
    await reportRecord(record, input_param, request.signal);
  } catch (error) {
    logFailure(error, '(RW) ErrorlogHandler', 'ErrorLogHandler()', 'insert error log error ===> ===>');
  }
}
