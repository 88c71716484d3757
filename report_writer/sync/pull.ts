import { Caller, CatchErrorHandler } from '../api/caller';
import { rwEndpoints } from '../api/endpoints';
import { RequestError } from '../api/request';
import { addSeconds, stampNow } from '../document/stamps';
import type { Report } from '../document/types';
import { logFailure } from '../foundation/errorLog';
import { readDocument } from '../reports/documents';
import { readPullStart, storeFirstCopy, takeServiceCopy } from '../reports/serviceCopy';
import { lanes } from './lanes';
import { readPullTime, writePullTime } from './reportTimes';
import { isWholeDue } from './sender';
import { isReport } from './sendSteps';
import { sessionSignal } from './session';

/** Each pull asks for these seconds of the one before again. */
const OVERLAP_SECONDS = 10;

const inPullLane = lanes();

/** "held back": the whole report has to be sent first. "none": the service has no report. */
export type Pulled = 'merged' | 'held back' | 'none' | 'failed';

/** `undefined` only when the service itself says that it has no report. */
async function askForCopy(guid: string, since: string, signal: AbortSignal): Promise<Report | undefined> {
  const url =
    rwEndpoints.GET_INSPECTION_TEMPLATES_DATA + (since && `/${addSeconds(since, -OVERLAP_SECONDS)}`);
  try {
    const { status, data: answer } = await Caller<Report>('POST', url, { guid }, signal);
    if (answer.success !== true)
      throw new RequestError(answer.message ?? 'The request was refused', status, answer);
    if (!answer.data || Object.keys(answer.data).length === 0) return undefined;
    if (since ? answer.data.guid === guid : isReport(answer.data, guid)) return answer.data;
    throw new RequestError('The answer is not the report that was asked for', status);
  } catch (error) {
    if (error instanceof RequestError && error.status === 404 && error.answer?.success === false)
      return undefined;
    if (!signal.aborted) void CatchErrorHandler(url, error, { guid });
    throw error;
  }
}

async function pullOnce(guid: string, asksForWhole: boolean, signal: AbortSignal): Promise<Pulled> {
  const time = asksForWhole ? '' : await readPullTime(guid);
  const { hasReport, confirmed, unconfirmed } = await readPullStart(guid);
  if (unconfirmed.some(({ kind }) => kind === 'rest' || isWholeDue(guid))) return 'held back';

  const left = stampNow();
  const copy = await askForCopy(guid, hasReport ? time : '', signal);
  signal.throwIfAborted();
  if (!copy) return 'none';
  const taken =
    !hasReport && (await storeFirstCopy(guid, copy)) ? 'all' : await takeServiceCopy(guid, confirmed, copy);
  // What was left out comes again with the next pull, from the same time.
  if (taken === 'all') await writePullTime(guid, left);
  return taken === 'nothing' ? 'held back' : 'merged';
}

/** The one pull. It asks for the changes since the report's last one, or for the whole. Never rejects. */
export function pullReport(
  guid: string,
  { whole = false, signal }: { whole?: boolean; signal?: AbortSignal } = {},
): Promise<Pulled> {
  const ends = signal ? AbortSignal.any([signal, sessionSignal()]) : sessionSignal();
  return inPullLane(guid, () => pullOnce(guid, whole, ends)).catch((error) => {
    if (!ends.aborted)
      logFailure(
        error,
        '(RW) OnlineSync',
        'getInspectionDataOnlineSync()',
        'getInspectionDataOnlineSync error-------> ',
      );
    return 'failed' as const;
  });
}

/** Reports of which a whole copy was merged since they were opened. */
export const loadedWhole = new Set<string>();

/**
 * Brings the service's whole report onto the device. 'none' only when the service says so and the device has none
 * either, so that nobody starts an empty report beside a full one. After 'failed' the device may still have one.
 */
export async function loadReport(guid: string): Promise<'loaded' | 'none' | 'failed'> {
  const pulled = await pullReport(guid, { whole: true });
  if (pulled === 'merged') loadedWhole.add(guid);
  if (pulled === 'failed') return pulled;
  return readDocument(guid).then(
    (report) => (report ? 'loaded' : 'none'),
    () => 'failed',
  );
}
