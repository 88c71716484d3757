import { EDIT_RECURRENCE_EVENT_SYNC_PROCESS } from '@/database/schema';
import { fetchEventById, fetchEventsByIntId } from '@/database/tables/eventTable';
import { fetchSyncs } from '@/database/tables/syncTable';

interface OfSeries {
  id: string;
  recurringId?: number | null;
}

/**
 * Whether the queue holds a change of the event itself (`own`), and an edit of its series (`series`). For all events
 * but the first, an edit of the series still counts after the office has accepted it: its row stays in the queue until
 * a pull has stored the events that the office created.
 */
async function waitingFor({ id, recurringId }: OfSeries) {
  const rows = await fetchSyncs();
  return {
    own: rows.some((row) => !row.synced && row.id === id),
    series: rows.some(
      (row) =>
        row.process === EDIT_RECURRENCE_EVENT_SYNC_PROCESS &&
        row.intId === recurringId &&
        (!row.synced || (row.uploadable && row.id !== id)),
    ),
  };
}

/**
 * Whether the event was created on the phone, by an offline edit of its series. The office creates events of its own
 * for the series, so a change of this one would be lost although the office reports success.
 */
export async function isMadeOnPhone(event: OfSeries): Promise<boolean> {
  const { own, series } = await waitingFor(event);
  return series && !own;
}

/** Whether a pull has replaced the events of its series since a screen loaded this one. */
export async function isReplaced({ id, recurringId }: OfSeries): Promise<boolean> {
  if (!recurringId || (await fetchEventById(id)).length > 0) return false;
  return (await fetchEventsByIntId(recurringId)).length > 0;
}

const waitingForRow = async (id: string) => waitingFor((await fetchEventById(id))[0] ?? { id });

/**
 * Whether an edit of the event's series is in the queue. Its events can't be edited alone then: the push reads the
 * whole series from the row of the first event.
 */
export const isOfWaitingSeries = async (eventUUID: string): Promise<boolean> =>
  (await waitingForRow(eventUUID)).series;

/** Whether the phone's version of the event is newer than the office's. */
export async function isNewerOnPhone(eventUUID: string): Promise<boolean> {
  const { own, series } = await waitingForRow(eventUUID);
  return own || series;
}
