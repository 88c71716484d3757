/*
 * Carries out the requests that deliver one report: its set-ups, its content whole or in patches,
 * and its completions. Each exported sending step asks the service first, then checks the signal,
 * and only then changes what the device stores, so work that was aborted leaves its row or its
 * edited state for another try. Failures of the service come back as values, from which the sender
 * decides what may follow; an aborted signal is thrown instead.
 */
import { askService } from '../../api/apiCall';
import { Caller, CatchErrorHandler } from '../../api/caller';
import { rwEndpoints } from '../../api/endpoints';
import { RequestError } from '../../api/request';
import { withLineCounts } from '../../document/lineCounts';
import { stampNow } from '../../document/stamps';
import { takeServiceIds } from '../../document/takeServiceIds';
import type { Report } from '../../document/types';
import { logFailure } from '../../foundation/errorLog';
import { editDocument, readDocument } from '../../reports/documents';
import {
  type CompletionRow,
  deleteCompletion,
  deleteSetUp,
  type TemplateSyncRow,
} from '../../reports/outboxes';
import { markSent, type Unsent } from '../../reports/unsent';
import { readPullTime } from '../reportTimes';
import { patchOf } from './patches';

/* The requests of the sender. Only `success` true in the answer counts as delivered. */

export const isReport = (data: unknown, guid: string): data is Report =>
  (data as Report | null)?.guid === guid && Array.isArray((data as Report).inspectiontemplates);

/**
 * The ids go in as an edit of the document as it is now, so changes made during the request stay.
 * A report that the device does not hold is left alone.
 */
export async function applySetUp(guid: string, answer: Report): Promise<void> {
  if (await readDocument(guid)) await editDocument(guid, takeServiceIds(answer));
}

/** "refused": asking again would not help. "failed": it might. */
export type SetUpOutcome = 'done' | 'refused' | 'failed' | 'unanswered';

/**
 * A 401 says something about the session and not about the set-up, so it does not count as a
 * refusal.
 */
const UNAUTHORIZED = 401;
const NOT_FOUND = 404;

export async function TemplateAdd(
  guid: string,
  row: TemplateSyncRow,
  signal: AbortSignal,
): Promise<SetUpOutcome> {
  // The row holds its bodies as JSON text. As `post` is async, text that cannot be parsed becomes
  // a rejection, which the `catch` of each call sees.
  const post = async (url: string, text: unknown, server: 'RW' | 'BASE') =>
    askService<Report>({ url, body: JSON.parse(String(text)), server, signal });

  // Only the set-up's own answer decides.
  await post(rwEndpoints.UPDATE_INSPECTION_DATA, row.updateInspection, 'BASE').catch(() => {});
  const answer = await post(rwEndpoints.SETUP_MASTER_TEMPLATES, row.setupInspection, 'RW').catch((error) => {
    if (!(error instanceof RequestError)) return 'refused' as const; // the row is damaged
    // Without a usable status the service may have done the work already, and the sender then
    // holds the report back. A `RequestError` with status 503 gives "failed", one without a status
    // "unanswered".
    return error.status === undefined || error.status < 300 ? ('unanswered' as const) : ('failed' as const);
  });
  signal.throwIfAborted();
  if (typeof answer === 'string') return answer;
  const { success, isRefusal, status, data } = answer;
  // A refusal with status 404 gives "refused" and the row is dropped later; 401 and 503 give
  // "failed" and the row stays.
  if (!success) return isRefusal && status < 500 && status !== UNAUTHORIZED ? 'refused' : 'failed';
  if (!data || !Array.isArray(data.inspectiontemplates)) return 'failed';
  // Stored before the row is deleted: if storing fails, the row is still there and the set-up is
  // asked for again.
  await applySetUp(guid, data);
  await deleteSetUp(row);
  return 'done';
}

async function postWhole(report: Report, signal: AbortSignal): Promise<boolean> {
  const url = rwEndpoints.UPDATE_INSPECTION_TEMPLATES_DATA;
  const answer = await askService({ url, body: withLineCounts(report), signal }).catch(() => undefined);
  return answer?.success === true;
}

/**
 * Posts one body after another and stops at the first failure. If the second of three fails, the
 * first has arrived, yet the version as a whole stays unsent.
 */
async function postPatches(guid: string, bodies: object[], signal: AbortSignal): Promise<boolean> {
  const url = `${rwEndpoints.UPDATE_INSPECTION_TEMPLATES_DATA}/${(await readPullTime(guid)) || stampNow()}`;
  for (const body of bodies) {
    try {
      const { status, data } = await Caller('POST', url, body, signal);
      if (data.success !== true)
        throw new RequestError(data.message ?? 'The change was refused', status, data);
    } catch (error) {
      // An abort is no fault of the request, so it is not logged; the caller throws for it.
      if (signal.aborted) return false;
      logFailure(error, '(RW) OnlineSync', 'onlineSync()', 'online sync error-------> ');
      void CatchErrorHandler(url, error, body);
      return false;
    }
  }
  return true;
}

/** The bodies that carry a version's pieces; `undefined` when only the whole report can. */
export function patchesOf({ report, pieces }: Unsent): object[] | undefined {
  // One piece without a patch is enough to send the whole report, since the other patches alone
  // would leave that piece out.
  const bodies = pieces.map((piece) => patchOf(report, piece));
  return bodies.every((body) => body !== undefined) ? bodies : undefined;
}

/** Sends a version, whole when there are no `patches`, and notes that the service has it. */
export async function RWSaveIsEdit1(
  guid: string,
  { report, revision }: Unsent,
  patches: object[] | undefined,
  signal: AbortSignal,
): Promise<boolean> {
  const isDelivered = await (patches ? postPatches(guid, patches, signal) : postWhole(report, signal));
  // Both ways of posting turn an abort into false. This check keeps it from being taken for a
  // failed delivery.
  signal.throwIfAborted();
  // Notes the revision that was sent, not the latest one, so an edit made during the upload still
  // counts as unsent.
  if (isDelivered) await markSent(guid, revision);
  return isDelivered;
}

export async function sendCompletion(
  row: CompletionRow,
  sendsReport: boolean,
  signal: AbortSignal,
): Promise<'done' | 'no order' | 'failed'> {
  const { order_id, inspection_guid } = row;
  const answer = await askService<{ red_sync_enable?: boolean }>({
    url: rwEndpoints.UPDATE_QAV_MARK_COMPLETED,
    body: { order_id, inspection_guid, send_report: row.status },
    server: sendsReport ? 'BASE' : 'RW',
    signal,
  }).catch(() => undefined);
  signal.throwIfAborted();
  // No answer at all also ends here, as "failed". Only a 404 gives "no order", which lets the
  // sender remember the report for `dropCompletionsWithoutOrder`.
  if (!answer?.success) return answer?.status === NOT_FOUND ? 'no order' : 'failed';
  await deleteCompletion(row, sendsReport);
  if (answer.data?.red_sync_enable)
    // `askService` logs a failure. The completion must not be sent again for it.
    await askService({
      url: rwEndpoints.SEND_REPAIR_REQUEST_LIST,
      body: { guid: inspection_guid },
      signal,
    }).catch(() => {});
  return 'done';
}
