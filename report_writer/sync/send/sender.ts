import { sameValue } from '../../document/sameValue';
import { logFailure } from '../../foundation/errorLog';
import { isOnlineMode } from '../../foundation/workMode';
import {
  deleteCompletion,
  deleteSetUp,
  readCompletions,
  readSetUps,
  type TemplateSyncRow,
} from '../../reports/outboxes';
import { flushDocument, onEditStored, readUnsent } from '../../reports/unsent';
import { lanes } from '../lanes';
import { sessionSignal } from '../session';
import { mediaSync } from './drain';
import { patchesOf, RWSaveIsEdit1, type SetUpOutcome, sendCompletion, TemplateAdd } from './sendSteps';

/* One sender for each report: one request at a time, in the order set-up, report, completion. */

export const inSendLane = lanes();

/** Reports that go whole with the next cycle or `SyncSelectedOrder`, after an offline edit or a failed send. */
const due = new Set<string>();
const sendingWhole = new Set<string>();

/** Whether the whole report has to be sent or is being sent. `pullReport` asks for no copy then. */
export const isWholeDue = (guid: string): boolean => due.has(guid) || sendingWhole.has(guid);

/**
 * Reports of the device that the service says it does not have. They are sent whole: a patch would create a report of
 * only that piece.
 */
const missing = new Set<string>();

/**
 * The next edit then sends the whole report. Without an edit nothing is sent: the office may have removed the report.
 */
export const noteMissing = (guid: string): void => void missing.add(guid);

/** Reports whose completion was last answered with a 404: the order is gone, or a gateway has answered. */
const withoutOrder = new Set<string>();

export function forgetDueReports(): void {
  for (const guids of [due, missing, withoutOrder]) guids.clear();
}

/** Drops the waiting completions that had a 404 and whose order `isGone`. The scheduling side passes `isGone`. */
export async function dropCompletionsWithoutOrder(isGone: (guid: string) => Promise<boolean>): Promise<void> {
  for (const guid of [...withoutOrder]) {
    if (!(await isGone(guid))) continue;
    await inSendLane(guid, async () => {
      if (!withoutOrder.delete(guid)) return;
      logFailure(new Error(`The order ${guid} is gone; its completion is dropped`), 'dbSync', 'dbSync');
      for (const sendsReport of [false, true])
        for (const row of await readCompletions(guid, sendsReport)) await deleteCompletion(row, sendsReport);
    });
  }
}

type Posted = { row: TemplateSyncRow; outcome: SetUpOutcome }[];

const isUnanswered = (posted: Posted) => posted.some(({ outcome }) => outcome === 'unanswered');

/** Posts the waiting set-ups that are not among `posted`, and adds them. Says whether there was one. */
async function postNewSetUps(guid: string, posted: Posted, signal: AbortSignal): Promise<boolean> {
  const rows = (await readSetUps(guid)).filter((row) => !posted.some((one) => sameValue(one.row, row)));
  for (const row of rows) posted.push({ row, outcome: await TemplateAdd(guid, row, signal) });
  return rows.length > 0;
}

/** For work in the send lane. False when a waiting set-up got no answer. */
export async function postWaitingSetUps(guid: string, signal: AbortSignal): Promise<boolean> {
  const posted: Posted = [];
  await flushDocument(guid);
  await postNewSetUps(guid, posted, signal);
  return !isUnanswered(posted);
}

/** The set-ups, then the report. True when the service has the version that was on disk by then. */
async function sendReport(guid: string, posted: Posted, signal: AbortSignal) {
  // The version first: a set-up that was saved with it is then among the rows.
  let unsent = await readUnsent(guid);
  while (await postNewSetUps(guid, posted, signal)) {
    if (isUnanswered(posted)) return false;
    unsent = await readUnsent(guid);
  }
  // After a set-up that failed, the whole report brings the service its templates.
  const goesWhole = due.delete(guid) || missing.has(guid) || posted.some(({ outcome }) => outcome !== 'done');
  if (!unsent) return true;
  const patches = goesWhole ? undefined : patchesOf(unsent);
  if (!patches) sendingWhole.add(guid);
  const isDelivered = await RWSaveIsEdit1(guid, unsent, patches, signal);
  if (isDelivered && !patches) missing.delete(guid);
  return isDelivered;
}

async function run(guid: string, signal: AbortSignal): Promise<boolean> {
  let isAllSent = await flushDocument(guid);
  // Read before the report, so that everything that was saved before a completion is sent before it.
  const completions = [
    { sendsReport: false, rows: await readCompletions(guid, false) },
    { sendsReport: true, rows: await readCompletions(guid, true) },
  ] as const;

  const posted: Posted = [];
  let isConfirmed = false;
  try {
    isConfirmed = await sendReport(guid, posted, signal);
  } finally {
    sendingWhole.delete(guid);
    if (!isConfirmed) due.add(guid);
  }
  if (!isConfirmed) return false;
  if (isOnlineMode()) void mediaSync('live');

  for (const { row, outcome } of posted) {
    if (outcome === 'failed') isAllSent = false;
    if (outcome !== 'refused') continue;
    logFailure(new Error(`The set-up of ${guid} was refused and is dropped`), 'TemplateAdd', 'TemplateAdd');
    await deleteSetUp(row);
  }
  for (const { sendsReport, rows } of completions) {
    for (const row of rows) {
      const outcome = await sendCompletion(row, sendsReport, signal);
      if (outcome !== 'done') isAllSent = false;
      if (outcome === 'no order') withoutOrder.add(guid);
      else withoutOrder.delete(guid);
    }
  }
  return isAllSent;
}

interface Waiting {
  result: Promise<boolean>;
  session: AbortSignal;
  /** Only `onEditStored` has asked for this run, and not `SyncSelectedOrder`. */
  isForEdit: boolean;
}

/** The runs that have not begun yet, by report. Later callers share them; a running one may have missed their edit. */
const waiting = new Map<string, Waiting>();

function queueRun(guid: string): Waiting {
  const leave = () => waiting.get(guid) === next && waiting.delete(guid);
  const next: Waiting = {
    session: sessionSignal(),
    isForEdit: true,
    result: inSendLane(guid, async (signal) => {
      leave();
      if (next.isForEdit && (due.has(guid) || !isOnlineMode())) return false;
      return run(guid, signal);
    }).catch((error) => {
      leave();
      if (!next.session.aborted)
        logFailure(error, 'RWSaveIsEdit1', 'RwSaveIsEdit1', 'Error in syncing report data ');
      return false;
    }),
  };
  waiting.set(guid, next);
  return next;
}

function nextRun(guid: string): Waiting {
  const next = waiting.get(guid);
  return next?.session === sessionSignal() ? next : queueRun(guid);
}

/** Sends all that was saved before the call, whatever the work mode. True when the service took it all; never rejects. */
export function SyncSelectedOrder(guid: string): Promise<boolean> {
  const next = nextRun(guid);
  next.isForEdit = false;
  return next.result;
}

onEditStored((guid) => {
  if (!isOnlineMode()) due.add(guid);
  else if (!due.has(guid)) nextRun(guid);
});
