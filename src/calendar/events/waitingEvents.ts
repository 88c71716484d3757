import { EDIT_RECURRENCE_EVENT_SYNC_PROCESS } from '@/database/schema';
import { fetchEventById } from '@/database/tables/eventTable';
import { fetchSyncs } from '@/database/tables/syncTable';

interface OfSeries {
  id: string;
  recurringId?: number | null;
}

/** Which changes wait to be sent: one of the event itself, and an edit of its series. */
async function waitingFor({ id, recurringId }: OfSeries) {
  const waiting = (await fetchSyncs()).filter(({ synced }) => !synced);
  return {
    own: waiting.some((row) => row.id === id),
    series: waiting.some(
      ({ process, intId }) => process === EDIT_RECURRENCE_EVENT_SYNC_PROCESS && intId === recurringId,
    ),
  };
}

/**
 * Whether a change of a series has made the event on the phone, and waits to be sent. The office will make its own
 * events then: whatever was said of this one would get lost, though the office reports success.
 */
export async function isMadeOnPhone(event: OfSeries): Promise<boolean> {
  const { own, series } = await waitingFor(event);
  return series && !own;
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
