import { isOnline } from '@/foundation/isOnline';
import { listeners } from '@/platform/listeners';
import { askService } from '../../api/apiCall';
import { RequestError } from '../../api/request';
import { logFailure } from '../../foundation/errorLog';
import { isOnlineMode } from '../../foundation/workMode';
import {
  DeleteUploadMedia,
  readItemUploads,
  readUploads,
  UpdateErrorLog,
  type UploadMediaRow,
} from '../../media/uploadQueue';
import { readWaitingFiles } from '../../media/waitingFiles';
import { getUnsyncedRWs } from '../../reports/unsent';
import { lanes } from '../lanes';
import { sessionSignal } from '../session';
import { uploadRequest } from './uploadForm';

/**
 * After so many failures only the bulk sync sends the file again, and a newer file of the same item no longer waits
 * for it.
 */
const LIVE_TRIES = 4;

/** "live" runs only in online mode and with a connection; "bulk" takes every row. */
type Pass = 'live' | 'bulk';

interface UploadEvent {
  guid: string;
  /** The item's id. */
  id: string;
  state: 'sending' | 'sent' | 'failed';
}

const events = listeners<[UploadEvent]>();

/** "sent" and "failed" are reported after the queue was updated. */
export const onUploads = events.add;

const hasTriesLeft = (row: UploadMediaRow) => (row.retryCount ?? 0) < LIVE_TRIES;

/** "lost": no answer came, which is no fault of the file's. */
async function uploadQue(row: UploadMediaRow, signal: AbortSignal): Promise<'sent' | 'refused' | 'lost'> {
  const request = await uploadRequest(row).catch((error) =>
    logFailure(error, '(RW) UploadMedia', 'UploadQue()', 'upload Que error-------> '),
  );
  if (!request) return 'refused';
  try {
    return (await askService({ ...request, signal })).success ? 'sent' : 'refused';
  } catch (error) {
    return error instanceof RequestError && error.status !== undefined ? 'refused' : 'lost';
  }
}

async function uploadIfDue(queued: UploadMediaRow, pass: Pass, signal: AbortSignal): Promise<void> {
  // Read again: while earlier files were sent, the inspector may have taken this one back.
  const ofItem = await readItemUploads(queued);
  const row = ofItem.find(({ Id }) => Id === queued.Id);
  const older = ofItem.filter(({ Id }) => Id < queued.Id);
  if (!row || (pass === 'live' && !hasTriesLeft(row)) || older.some(hasTriesLeft)) return;
  const [guid, id] = [String(row.inspection_id), String(row.uuid)];
  // Not yet: the sender calls `mediaSync` again when the report is confirmed.
  if ((await getUnsyncedRWs()).includes(guid)) return;

  signal.throwIfAborted();
  events.tell({ guid, id, state: 'sending' });
  const result = await uploadQue(row, signal);
  signal.throwIfAborted();
  const isSent = result === 'sent';
  await (isSent ? DeleteUploadMedia([...older, row]) : UpdateErrorLog(row, result === 'refused'));
  events.tell({ guid, id, state: isSent ? 'sent' : 'failed' });
}

async function drain(pass: Pass, signal: AbortSignal): Promise<void> {
  for (const row of await readUploads()) {
    if (pass === 'live' && !(isOnlineMode() && isOnline())) return;
    await uploadIfDue(row, pass, signal);
  }
}

/** Only the bulk sync still offers it, and not just since the connection was bad. */
const isRefused = (row: UploadMediaRow) => !hasTriesLeft(row) && row.isError === '1';

/** See `sync/index.ts`. */
export async function ordersWithRefusedFiles(orders: readonly string[]): Promise<string[]> {
  const guids = (await readUploads()).filter(isRefused).map(({ inspection_id }) => String(inspection_id));
  const found: string[] = [];
  for (const guid of new Set(guids))
    if (orders.includes(guid) && (await readWaitingFiles(guid)).some(isRefused)) found.push(guid);
  return found;
}

const inLane = lanes();
let waiting: { pass: Pass; session: AbortSignal; ended: Promise<void> } | undefined;

/** Sends the upload queue, a file at a time. A call while it runs starts another run after it. Never rejects. */
export function mediaSync(pass: Pass): Promise<void> {
  const session = sessionSignal();
  if (waiting?.session === session) {
    if (pass === 'bulk') waiting.pass = pass;
    return waiting.ended;
  }
  const leave = () => {
    if (waiting === next) waiting = undefined;
  };
  const next: NonNullable<typeof waiting> = {
    pass,
    session,
    ended: inLane('uploads', (signal) => {
      leave();
      return drain(next.pass, signal);
    }).catch((error) => {
      leave();
      if (!session.aborted) logFailure(error, 'mediaSync', 'mediaSync');
    }),
  };
  waiting = next;
  return next.ended;
}
