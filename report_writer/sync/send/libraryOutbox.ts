import { APICall } from '../../api/apiCall';
import { rwEndpoints } from '../../api/endpoints';
import { readRows, runStatements } from '../../database/db';
import { updateStatement } from '../../database/statements';
import { logFailure } from '../../foundation/errorLog';
import { asLibraryComment } from '../../library/comments';
import { lanes } from '../lanes';
import { sessionSignal } from '../session';

async function sendComment(data: string | null, signal: AbortSignal): Promise<boolean> {
  const comment = JSON.parse(data ?? '');
  const { uuid, tags, summaries } = asLibraryComment(comment);
  const body = { ...comment, tag_ids: tags.map(({ id }) => id), summary_ids: summaries.map(({ id }) => id) };
  if ((await APICall({ url: rwEndpoints.ADD_TO_COMMENT_LIBRARY, body, signal })) === false) return false;
  signal.throwIfAborted();
  // A row that was changed meanwhile keeps `isSync` 1 and is sent again.
  await runStatements([updateStatement('Comments', { uuid, data }, { isSync: 0 })]);
  return true;
}

async function sendWaiting(signal: AbortSignal): Promise<boolean> {
  let isAllSent = true;
  for (const { data } of await readRows('Comments', { isSync: 1 }, ['data']))
    if (!(await sendComment(data, signal).catch(() => false))) isAllSent = false;
  return isAllSent;
}

const inLane = lanes();

/**
 * Sends the comments that were added to the library on this device; true when the service took all. A run
 * waits for the one before, so that a comment's older text can't arrive after its newer one. Never rejects.
 */
export function SyncNarrativeComments(own?: AbortSignal): Promise<boolean> {
  const signal = own ? AbortSignal.any([own, sessionSignal()]) : sessionSignal();
  return inLane('comments', () => sendWaiting(signal)).catch((error) => {
    if (!signal.aborted) logFailure(error, 'SyncNarrativeComments', 'SyncNarrativeComments');
    return false;
  });
}
