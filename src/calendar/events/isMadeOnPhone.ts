import { EDIT_RECURRENCE_EVENT_SYNC_PROCESS } from '@/database/schema';
import { fetchSyncs } from '@/database/tables/syncTable';
import type { DeletedEvent } from './deleteEventLocally';

/**
 * Whether a change of a series has made the event on the phone, and waits to be sent. The office will make its own
 * events then: whatever was said of this one would get lost, though the office reports success.
 */
export async function isMadeOnPhone({ id, recurringId }: DeletedEvent): Promise<boolean> {
  const waiting = (await fetchSyncs()).filter(({ synced }) => !synced);
  return (
    waiting.some(
      ({ process, intId }) => process === EDIT_RECURRENCE_EVENT_SYNC_PROCESS && intId === recurringId,
    ) && !waiting.some((row) => row.id === id)
  );
}
