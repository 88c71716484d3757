import * as names from '@/database/schema';
import { fetchEventById } from '@/database/tables/eventTable';
import { fetchUploadableSyncs, type SyncRow, updateSync } from '@/database/tables/syncTable';
import { logError } from '@/foundation/logger';
import { syncDeleteEvent, syncDeleteRecurringEvent, syncRecurrenceEvent, syncSingleEvent } from './pushEvent';
import { syncCreateOrder, syncDeleteOrder, syncEditOrder } from './pushOrder';
import { endsPush, isForbidden, type PushOutcome } from './pushOutcome';

const PUSHES: Record<string, Record<string, (row: SyncRow) => Promise<PushOutcome>>> = {
  [names.TABLE_ORDER]: {
    [names.CREATE_ORDER_SYNC_PROCESS]: syncCreateOrder,
    [names.EDIT_ORDER_SYNC_PROCESS]: syncEditOrder,
    [names.DELETE_ORDER_SYNC_PROCESS]: syncDeleteOrder,
  },
  [names.TABLE_EVENT]: {
    [names.DELETE_EVENT_SYNC_PROCESS]: syncDeleteEvent,
    [names.DELETE_RECURRING_EVENT_SYNC_PROCESS]: syncDeleteRecurringEvent,
    [names.EDIT_SINGLE_EVENT_SYNC_PROCESS]: syncSingleEvent,
    [names.EDIT_RECURRENCE_EVENT_SYNC_PROCESS]: syncRecurrenceEvent,
  },
};

const OF_SERIES: readonly (string | null)[] = [
  names.DELETE_RECURRING_EVENT_SYNC_PROCESS,
  names.EDIT_RECURRENCE_EVENT_SYNC_PROCESS,
];

/**
 * The keys (order, event, series) of a queue row. While it waits, later rows with one of these keys are held back.
 */
async function subjectsOf(row: SyncRow): Promise<string[]> {
  const subjects = [String(row.id)];
  if (row.tableName !== names.TABLE_EVENT) return subjects;
  const [event] = await fetchEventById(String(row.id));
  if (event?.recurringId) subjects.push(`series ${event.recurringId}`);
  if (OF_SERIES.includes(row.process)) subjects.push(`series ${row.intId}`);
  return subjects;
}

/** Pushes one queue row. Undefined for an unknown table or process: the row is skipped. */
async function offer(row: SyncRow): Promise<PushOutcome | undefined> {
  if (!row.id) {
    // Without an id the URL would address the whole collection.
    logError(`A change without an id is dropped: ${row.process}`, 'Sync Error');
    await updateSync({ ...row, synced: true });
    return 'settled';
  }
  const processes = PUSHES[String(row.tableName)];
  if (!processes) logError(`Table not found to sync ${row.tableName}`, 'Sync Error');
  return processes?.[String(row.process)]?.(row);
}

/**
 * Pushes the queue one row at a time, oldest first, including rows added meanwhile. Resolves with false when a row
 * is left waiting that the next push may send.
 */
export async function pushChanges(signal: AbortSignal): Promise<boolean> {
  let isComplete = true;
  const offered = new Set<number>();
  const held = new Set<string>();
  for (;;) {
    const row = (await fetchUploadableSyncs()).find(({ localId }) => !offered.has(localId));
    if (!row || signal.aborted) return isComplete;
    const subjects = await subjectsOf(row);
    let outcome: PushOutcome | undefined = 'waits';
    if (!subjects.some((subject) => held.has(subject))) {
      try {
        outcome = await offer(row);
      } catch (error) {
        if (isForbidden(error)) logError(`The office refuses ${row.process} of ${row.id}: status 403`);
        else if (error instanceof Error) logError(`${row.process} of ${row.id} waits: ${error.message}`);
        if (endsPush(error)) {
          logError(`sync local to live failed ${JSON.stringify(error)}`);
          return false;
        }
      }
    }
    if (outcome !== 'again') offered.add(row.localId);
    if (outcome !== 'waits' && outcome !== 'held') continue;
    if (outcome === 'waits') isComplete = false;
    for (const subject of subjects) held.add(subject);
  }
}
