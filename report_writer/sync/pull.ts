import { Caller, CatchErrorHandler } from '../api/caller';
import { rwEndpoints } from '../api/endpoints';
import { RequestError } from '../api/request';
import { takeFileAddresses } from '../document/media/fileAddresses';
import type { Report } from '../document/types';
import { logFailure } from '../foundation/errorLog';
import { completeDocument, readDocument } from '../reports/documents';
import { readPullStart, storeFirstCopy, takeServiceCopy } from '../reports/serviceCopy';
import { lanes } from './lanes';
import { readPullTime, writePullTime } from './reportTimes';
import { isWholeDue, noteMissing } from './send/sender';
import { isReport } from './send/sendSteps';
import { sessionSignal } from './session';

const inPullLane = lanes();

/** "held back": the whole report has to be sent first. "none": the service has no report. */
type Pulled = 'merged' | 'held back' | 'none' | 'failed';

interface Limits {
  signal: AbortSignal;
  firstWaitMs?: number;
}

interface Copy {
  report: Report;
  nextSince: string;
}

/** `undefined` only when the service itself says that it has no report. */
async function askForCopy(
  guid: string,
  since: string,
  { signal, firstWaitMs }: Limits,
): Promise<Copy | undefined> {
  const url = rwEndpoints.GET_INSPECTION_TEMPLATES_DATA + (since && `/${since}`);
  try {
    const {
      status,
      data: answer,
      nextSince,
    } = await Caller<Report>('POST', url, { guid }, signal, firstWaitMs);
    if (answer.success !== true)
      throw new RequestError(answer.message ?? 'The request was refused', status, answer);
    const { data: report } = answer;
    if (!report || Object.keys(report).length === 0) return undefined;
    if (since ? report.guid === guid : isReport(report, guid)) return { report, nextSince };
    throw new RequestError('The answer is not the report that was asked for', status);
  } catch (error) {
    if (error instanceof RequestError && error.status === 404 && error.answer?.success === false)
      return undefined;
    if (!signal.aborted) void CatchErrorHandler(url, error, { guid });
    throw error;
  }
}

/** Once a report is opened, each pull asks for the whole report until one whole copy was merged, at least in part. */
interface Opening {
  hasWhole: boolean;
}

const openings = new Map<string, Opening>();

export function openingOf(guid: string): Opening {
  const opening = openings.get(guid) ?? { hasWhole: false };
  openings.set(guid, opening);
  return opening;
}

export const endOpening = (guid: string): void => void openings.delete(guid);

async function pullOnce(guid: string, opening: Opening | undefined, limits: Limits): Promise<Pulled> {
  const time = opening?.hasWhole === false ? '' : await readPullTime(guid);
  const { hasReport, confirmed, unconfirmed } = await readPullStart(guid);
  if (unconfirmed.some(({ kind }) => kind === 'rest' || isWholeDue(guid))) return 'held back';

  const copy = await askForCopy(guid, hasReport ? time : '', limits);
  limits.signal.throwIfAborted();
  if (!copy && hasReport) noteMissing(guid);
  if (!copy) return 'none';
  const taken =
    !hasReport && (await storeFirstCopy(guid, copy.report))
      ? 'all'
      : await takeServiceCopy(guid, confirmed, copy.report);
  // After "part" or "nothing" the time stays, so the next pull brings again what was left out.
  if (taken === 'all') await writePullTime(guid, copy.nextSince);
  if (taken === 'nothing') return 'held back';
  await completeDocument(guid, takeFileAddresses);
  if (opening) opening.hasWhole = true;
  return 'merged';
}

/** The one pull. It asks for the changes since the report's last one, or for the whole. Never rejects. */
export function pullReport(
  guid: string,
  { opening, signal, firstWaitMs }: { opening?: Opening } & Partial<Limits> = {},
): Promise<Pulled> {
  const ends = signal ? AbortSignal.any([signal, sessionSignal()]) : sessionSignal();
  return inPullLane(guid, () => pullOnce(guid, opening, { signal: ends, firstWaitMs })).catch((error) => {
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

/**
 * Brings the report that is being opened up to date. 'none' only when the service says so and the device has none
 * either: the inspector is then offered to start a report. After 'failed' the device may still have one.
 */
export async function loadReport(guid: string): Promise<'loaded' | 'none' | 'failed'> {
  const pulled = await pullReport(guid, { opening: openingOf(guid) });
  if (pulled === 'failed') return pulled;
  return readDocument(guid).then(
    (report) => (report ? 'loaded' : 'none'),
    () => 'failed',
  );
}
