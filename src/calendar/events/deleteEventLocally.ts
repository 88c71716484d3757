import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { db, type Tx } from '@/database/db';
import {
  DELETE_EVENT_SYNC_PROCESS,
  DELETE_RECURRING_EVENT_SYNC_PROCESS,
  TABLE_EVENT,
} from '@/database/schema';
import type { Write } from '@/database/sessionWork';
import { deleteEventByIntId, deleteEventByRecurringId } from '@/database/tables/eventTable';
import { fetchSyncById, insertSync } from '@/database/tables/syncTable';

type DeletedEvent = Pick<CalendarEvent, 'id' | 'intId' | 'recurringId'>;

async function remove({ intId, recurringId }: DeletedEvent, wholeSeries: boolean, tx: Tx): Promise<void> {
  if (wholeSeries && recurringId) await deleteEventByRecurringId(recurringId, tx);
  if (intId) await deleteEventByIntId(intId, tx);
}

/** Deletes an event, or its whole series, from the phone's database after the office has deleted it. */
export const deleteEventLocally = (event: DeletedEvent, wholeSeries: boolean, write: Write): Promise<void> =>
  write((tx) => remove(event, wholeSeries, tx));

/** Deletes an event, or all of its series, on the phone; the next sync deletes it at the office. */
export const processOfflineDeleteEvent = (event: DeletedEvent, wholeSeries: boolean): Promise<void> =>
  db.writeTransaction(async (tx) => {
    const { id, intId = null, recurringId = null } = event;
    const isSeries = wholeSeries && recurringId !== null;
    const process = isSeries ? DELETE_RECURRING_EVENT_SYNC_PROCESS : DELETE_EVENT_SYNC_PROCESS;
    await remove(event, wholeSeries, tx);
    if ((await fetchSyncById(id, tx)).some((row) => !row.synced && row.process === process)) return;
    const row = { intId: isSeries ? recurringId : intId, id, tableName: TABLE_EVENT };
    await insertSync({ ...row, uploadable: true, synced: false, process }, tx);
  });
