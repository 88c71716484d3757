import type { EditOtherEventRequestType } from '@/calendar/events/eventRequest';
import {
  deleteEvent,
  type EventAnswer,
  processEditOtherEvent,
  processEditRecurringEvent,
} from '@/calendar/events/eventRequests';
import type { OfficeRecord } from '@/database/columns';
import { type EventRow, fetchEventById } from '@/database/tables/eventTable';
import { giveUpSync, type SyncRow, updateSync } from '@/database/tables/syncTable';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import { sendChange } from '@/orders/requests/sendChange';
import { type PushOutcome, pushDelete } from './pushOutcome';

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

const SENT_FIELDS = ['title', 'description', 'startDate', 'endDate'] as const;

/** Whether the office's event is as this edit, whose answer did not say so, would leave it. */
const isAsSent = (record: OfficeRecord, event: EditOtherEventRequestType): boolean =>
  SENT_FIELDS.every((field) => (record[field] ?? '') === (event[field] ?? ''));

const pushEdit =
  (kind: 'edit' | 'editSeries', send: (event: EditOtherEventRequestType) => Promise<EventAnswer>) =>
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
    const request = requestOf(event, isSeries);
    // The office reports success for editing a deleted series, so check first that it exists.
    const before = isSeries ? await lookAtOffice('event', uuid) : undefined;
    const sent =
      before && before.is !== 'there' ? before : await sendChange(kind, 'event', uuid, () => send(request));
    if (sent.is === 'gone') {
      logDropped(row, 'at the office');
      await giveUpSync(row);
      return 'lost';
    }
    const isStored =
      sent.is === 'stored' || (!isSeries && sent.is === 'there' && isAsSent(sent.record, request));
    if (!isStored) return 'waits';
    await updateSync({ ...row, synced: true });
    return 'settled';
  };

export const syncSingleEvent = pushEdit('edit', processEditOtherEvent);
export const syncRecurrenceEvent = pushEdit('editSeries', processEditRecurringEvent);

const deletion = (isSeries: boolean) => (row: SyncRow) =>
  pushDelete(
    row,
    'event',
    () => deleteEvent(String(row.id), isSeries),
    '==>syncDeleteEvent::failed to delete event',
  );

export const syncDeleteEvent = deletion(false);
export const syncDeleteRecurringEvent = deletion(true);
