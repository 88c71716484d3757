import type { EditOtherEventRequestType } from '@/calendar/events/eventRequest';
import {
  deleteEvent,
  type EventAnswer,
  processEditOtherEvent,
  processEditRecurringEvent,
} from '@/calendar/events/eventRequests';
import { type EventRow, fetchEventById } from '@/database/tables/eventTable';
import { giveUpSync, type SyncRow, updateSync } from '@/database/tables/syncTable';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { getEventBaseUrl } from '@/foundation/office/apiClient';
import { recordUrl, reject } from '@/foundation/office/officeRequest';
import { type ChangeKind, isAccepted } from '@/orders/requests/acceptedAnswer';
import { isAtOffice, isUnknown, type PushOutcome, settleDelete } from './pushOutcome';

const timeOf = (moment: string | null) => moment?.slice(11) ?? '';

const requestOf = (event: EventRow, isSeries: boolean): EditOtherEventRequestType => ({
  title: event.title ?? undefined,
  description: event.description ?? undefined,
  startDate: event.startDate ?? '',
  endDate: event.endDate ?? '',
  startTime: timeOf(event.startDate),
  endTime: timeOf(event.endDate),
  recurringDate: isSeries && !event.isRecurring ? undefined : event.recurringDate,
  createdDate: dayjs().format(DATETIME_FORMAT),
  isRecurring: event.isRecurring ?? undefined,
  eventId: event.id,
  ownerId: event.ownerId ?? 0,
});

const logDropped = ({ id }: SyncRow, whose: string) =>
  logError(`Event ${id} is no longer ${whose}: its edit is dropped`, 'Sync Error');

const pushEdit =
  (kind: ChangeKind, send: (event: EditOtherEventRequestType) => Promise<EventAnswer>) =>
  async (row: SyncRow): Promise<PushOutcome> => {
    const uuid = String(row.id);
    // Look it up by UUID: `intId` may have changed since the row was queued.
    const [event] = await fetchEventById(uuid);
    if (!event) {
      logDropped(row, 'on the phone');
      await updateSync({ ...row, synced: true });
      return 'settled';
    }
    const isSeries = kind === 'editSeries';
    // The office reports success for editing a deleted series, so check first that it exists.
    const isThere = !isSeries || (await isAtOffice((key) => recordUrl(getEventBaseUrl(key), uuid)));
    const answer = isThere
      ? await send(requestOf(event, isSeries)).catch((error) =>
          isUnknown(error) ? undefined : reject(error),
        )
      : undefined;
    // For a deleted single event it answers with an empty record.
    if (!answer || (!isSeries && isAccepted(answer, kind) && !answer.id)) {
      logDropped(row, 'at the office');
      await giveUpSync(row);
      return 'lost';
    }
    if (!isAccepted(answer, kind)) return 'waits';
    await updateSync({ ...row, synced: true });
    return 'settled';
  };

export const syncSingleEvent = pushEdit('edit', processEditOtherEvent);
export const syncRecurrenceEvent = pushEdit('editSeries', processEditRecurringEvent);

const pushDelete = (isSeries: boolean) => (row: SyncRow) =>
  settleDelete(
    row,
    () => deleteEvent(String(row.id), isSeries),
    '==>syncDeleteEvent::failed to delete event',
  );

export const syncDeleteEvent = pushDelete(false);
export const syncDeleteRecurringEvent = pushDelete(true);
