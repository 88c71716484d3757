import { EDIT_RECURRENCE_EVENT_SYNC_PROCESS } from '@/database/schema';
import { fetchEventById, fetchEventsByIntId } from '@/database/tables/eventTable';
import { fetchSyncs } from '@/database/tables/syncTable';

interface OfSeries {
  id: string;
  recurringId?: number | null;
}

/**
 * Which changes wait: one of the event itself, and an edit of its series. For all but the first event that edit
 * still counts once the office has accepted it: its row stays until a pull has brought the office's own events.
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
 * Whether a change of a series has made the event on the phone. The office makes its own events:
 * whatever was said of this one would get lost, though the office reports success.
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

/** No event of such a series can be edited alone: the push reads the whole series from the first one's row. */
export const isOfWaitingSeries = async (eventUUID: string): Promise<boolean> =>
  (await waitingForRow(eventUUID)).series;

/** Whether the phone's version of the event is newer than the office's. */
export async function isNewerOnPhone(eventUUID: string): Promise<boolean> {
  const { own, series } = await waitingForRow(eventUUID);
  return own || series;
}
