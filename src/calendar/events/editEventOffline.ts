import { bulkInsert } from '@/database/bulkWrites';
import { db, type Tx } from '@/database/db';
import { nextNumber } from '@/database/queries/provisionalNumbers';
import {
  EDIT_RECURRENCE_EVENT_SYNC_PROCESS,
  EDIT_SINGLE_EVENT_SYNC_PROCESS,
  TABLE_EVENT,
} from '@/database/schema';
import {
  deleteEventByIntId,
  deleteEventByRecurringId,
  EVENT_TABLE_STRUCTURE,
  type EventRow,
  fetchEventById,
  updateEvent,
} from '@/database/tables/eventTable';
import { insertSync } from '@/database/tables/syncTable';
import { toStoredDate } from '@/database/values';
import { newUuid } from '@/platform/uuid';
import type { EventEdit } from './eventRequest';
import { occurrencesOf } from './occurrencesOf';

/** Changes the event's rows and queues the change, in one transaction. False when the phone lacks the event. */
const offlineEdit =
  (process: string, write: (edited: EventRow, edit: EventEdit, tx: Tx) => Promise<void>) =>
  (edit: EventEdit): Promise<boolean> =>
    db.writeTransaction(async (tx) => {
      const [row] = await fetchEventById(edit.eventId, tx);
      if (!row) return false;
      const { title = '', description = '', startDate, endDate } = edit;
      await write({ ...row, title, description, startDate, endDate }, edit, tx);
      const { id, intId } = row;
      await insertSync({ tableName: TABLE_EVENT, process, id, intId, uploadable: true, synced: false }, tx);
      return true;
    });

export const editSingleEventOffline = offlineEdit(EDIT_SINGLE_EVENT_SYNC_PROCESS, (edited, _, tx) =>
  updateEvent(edited, tx),
);

/** The event becomes the first of its series; the others are made anew, as the office will do. */
export const editSeriesOffline = offlineEdit(EDIT_RECURRENCE_EVENT_SYNC_PROCESS, async (edited, edit, tx) => {
  const { startDate, endDate, isRecurring = 0 } = edit;
  const lastDay = (isRecurring && edit.recurringDate) || '';
  const first = {
    ...edited,
    isRecurring,
    recurringId: isRecurring ? edited.intId : 0,
    recurringDate: toStoredDate(lastDay),
  };
  // Before the delete: the office still knows the old events by their numbers.
  const number = await nextNumber(TABLE_EVENT, 'intId', tx);
  const later = occurrencesOf(startDate, endDate, isRecurring, lastDay).map((times, index) => ({
    ...first,
    ...times,
    id: newUuid(),
    intId: number + index,
  }));
  if (edited.recurringId) await deleteEventByRecurringId(edited.recurringId, tx);
  await deleteEventByIntId(edited.intId, tx);
  await bulkInsert([first, ...later], TABLE_EVENT, EVENT_TABLE_STRUCTURE, undefined, tx);
});
