import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import type { EventEditMode } from '@/calendar/events/eventDraft';
import { SERIES_ENDS_TOO_EARLY } from '@/calendar/events/eventDraft';
import type { OtherEventFilledData } from '@/orders/drafts/drafts';
import { SERIES_MUST_SYNC_FIRST } from '@/orders/outcome';
import { setNetwork } from '@/platform/network/index.node';
import { fetchOtherEventDetail } from '@/store/orders/details';
import { createOtherEvent, createOtherEventClear } from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { syncDatabase } from '@/sync/syncDatabase';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { beginEventEdit, readEventToEdit } from './beginEventEdit';
import { bookEvent } from './bookEvent';
import { deleteEventHandler } from './deleteAppointment';
import { saveEventEdit } from './saveEventEdit';

let desk: OrderDesk;
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());
beforeEach(async () => desk.open((await desk.orders())[0].id));

const draft = () => desk.store().getState().createOtherEvent.filledData;
function write(entries: Partial<OtherEventFilledData>) {
  desk.store().dispatch(fillDraft(createOtherEvent, entries));
}
const rename = (eventName: string) => write({ OTHER_EVENT_DESCRIPTION: { eventName } });
const recur = (recurrenceId: number, recurrenceEndDate = '') =>
  write({ OTHER_EVENT_RECURRENCE: { recurrenceId }, OTHER_EVENT_RECURRENCE_END_DATE: { recurrenceEndDate } });
const schedule = (day: string) =>
  write({ OTHER_EVENT_SCHEDULES: { startDateTime: `${day} 09:00`, endDateTime: `${day} 10:00` } });
const book = () => desk.store().dispatch(bookEvent());
const save = () => desk.store().dispatch(saveEventEdit());

const atOffice = async (title: string) =>
  (await desk.office('event', `title=${title}`)).filter(({ deleted }) => !deleted);
const onPhone = (title: string) => desk.rows('SELECT * FROM Event WHERE title = ? ORDER BY startDate', title);
const daysOf = (events: { startDate?: unknown }[]) =>
  events.map(({ startDate }) => String(startDate).slice(5, 10)).sort();

function weekly(title: string) {
  desk.store().dispatch(createOtherEventClear());
  rename(title);
  schedule('2040-01-31');
  recur(2, '2040-02-14');
}
async function series(title: string) {
  weekly(title);
  expect((await book()).success).toBe(true);
  return (await onPhone(title)).map(({ id }) => String(id)) as [string, string, string];
}
async function edit(uuid: string, mode: EventEditMode) {
  const event = await desk.store().dispatch(readEventToEdit(uuid));
  return desk.store().dispatch(beginEventEdit(event!, mode));
}

it.each([
  ['Series', 'GET', '/create-calender-recurring-event', { fault: 'status', status: 500 }],
  ['Lost', 'POST', '/events', { fault: 'lost-answer' }],
  ['Refused', 'POST', '/events', { fault: 'status', status: 200, body: {} }],
])(
  '%s: after a failure a second press makes one series, with what was changed since',
  async (title, method, path, fault) => {
    await series(title);
    weekly(title);
    await desk.fault(method, path, fault);
    expect(await book()).toMatchObject({ success: false, message: expect.stringContaining('went wrong') });
    rename(`${title}Again`);
    expect((await book()).success).toBe(true);
    expect(daysOf(await atOffice(`${title}Again`))).toEqual(['01-31', '02-07', '02-14']);
    // the older series of the same name and start is left alone
    expect(await atOffice(title)).toHaveLength(3);
  },
);

it('a gateway that answers in the office’s place makes no series', async () => {
  weekly('Login');
  for (const path of ['/create-calender-recurring-event', '/me'])
    await desk.fault('GET', path, { fault: 'status', status: 200, body: { message: 'login' } });
  expect(await book()).toMatchObject({ success: false });
  expect((await book()).success).toBe(true);
  expect(daysOf(await atOffice('Login'))).toEqual(['01-31', '02-07', '02-14']);
});

it('an offline edit of a series makes what the office will make, and holds back edits of single events', async () => {
  const [first] = await series('Talk');
  setNetwork(false);
  await edit(first, 'series');
  rename('Monthly');
  recur(3, '2040-01-30');
  expect((await save()).message).toBe(SERIES_ENDS_TOO_EARLY);
  recur(3, '2040-04-30');
  expect((await save()).success).toBe(true);
  const made = await onPhone('Monthly');
  expect(daysOf(made)).toEqual(['01-31', '02-29', '03-31', '04-30']);
  expect(await onPhone('Talk')).toEqual([]);

  const third = String(made[2]?.id);
  for (const uuid of [first, third]) {
    expect(await edit(uuid, 'oneOfSeries')).toBe(false);
    expect(await desk.press('Okay')).toContain(SERIES_MUST_SYNC_FIRST);
  }
  write({ EDIT_SETTINGS: { ...draft().EDIT_SETTINGS, editType: 2 } });
  expect((await save()).message).toBe(SERIES_MUST_SYNC_FIRST);

  setNetwork(true);
  await edit(third, 'series');
  expect(draft().OTHER_EVENT_DESCRIPTION.eventName).toBe('Monthly');
  rename('Newest');
  expect((await save()).success).toBe(true);
  await expect.poll(async () => daysOf(await atOffice('Newest')), { timeout: 20_000 }).toEqual(daysOf(made));
  await syncDatabase.stop();
});

/** Gives the first event's UUID, and leaves the phone offline. */
async function seriesRenamedOffline(title: string) {
  const [first] = await series(`Not yet ${title}`);
  setNetwork(false);
  await edit(first, 'series');
  rename(title);
  await save();
  return first;
}

it('an occurrence made on the phone opens between the push and a whole pull, but cannot be changed alone', async () => {
  const { dispatch } = desk.store();
  const first = await seriesRenamedOffline('Pushed');
  const second = async () => String((await onPhone('Pushed'))[1]?.id);
  const made = await second();

  setNetwork(true);
  await desk.fault('GET', '/orders/count', { fault: 'status', status: 500 });
  await desk.sync();
  expect(await atOffice('Pushed')).toHaveLength(3);
  expect(await second()).toBe(made);
  expect(await dispatch(fetchOtherEventDetail(made))).toBe(true);
  const event = (await dispatch(readEventToEdit(made)))!;
  expect(await dispatch(beginEventEdit(event, 'series'))).toBe(true);
  // The office would report success for an event that it never had, and keep its own.
  expect((await dispatch(deleteEventHandler(event, false))).message).toBe(SERIES_MUST_SYNC_FIRST);
  expect(await edit(first, 'oneOfSeries')).toBe(true);

  await desk.services.control('DELETE', '/faults');
  await desk.sync();
  expect(await second()).not.toBe(made);
  expect((await dispatch(deleteEventHandler(event, true))).message).toBe('This event no longer exists.');
  expect(await edit(await second(), 'oneOfSeries')).toBe(true);
});

it('occurrences made on the phone stay held back when the pull has skipped their series', async () => {
  const { dispatch } = desk.store();
  const first = await seriesRenamedOffline('Skipped');
  const made = String((await onPhone('Skipped'))[1]?.id);

  setNetwork(true);
  const answer = globalThis.fetch;
  globalThis.fetch = async (input, init) => {
    if (String(input).includes('/orders?')) {
      globalThis.fetch = answer;
      await edit(first, 'oneOfSeries');
      rename('Alone');
      await save();
      await expect.poll(() => onPhone('Alone')).toHaveLength(1);
    }
    return answer(input, init);
  };
  await desk.sync();
  const event = (await dispatch(readEventToEdit(made)))!;
  expect((await dispatch(deleteEventHandler(event, false))).message).toBe(SERIES_MUST_SYNC_FIRST);

  await desk.sync();
  expect(await edit(String((await onPhone('Skipped'))[0]?.id), 'oneOfSeries')).toBe(true);
});

it('a series that no longer recurs is one row without a last day; a missing row is a failure', async () => {
  const [first] = await series('Once');
  setNetwork(false);
  await edit(first, 'series');
  recur(0);
  await save();
  expect(await onPhone('Once')).toMatchObject([
    { id: first, recurringId: 0, isRecurring: 0, recurringDate: '' },
  ]);
  await desk.rows('DELETE FROM Event WHERE id = ?', first);
  await desk.rows('DELETE FROM Sync');
  expect((await save()).success).toBe(false);
  expect(await desk.queue()).toEqual([]);
});

it.each([
  ['series', 'This series no longer exists.'],
  ['oneOfSeries', 'This event no longer exists.'],
] as const)('an edit (%s) of what another device has deleted says so', async (mode, message) => {
  const [first] = await series(mode);
  await edit(first, mode);
  await desk.services.control('POST', '/act', {
    as: 'owner@example.com',
    method: 'DELETE',
    path: `/event/${first}`,
    body: { deleteRecurrenceSeries: true },
  });
  expect(await save()).toEqual({ success: false, message });
  await expect.poll(() => onPhone(mode), { timeout: 20_000 }).toEqual([]);
});

it.each([true, false])(
  'a colleague keeps the event that somebody corrects; with a connection: %s',
  async (online) => {
    const [before] = await desk.rows("SELECT * FROM Event WHERE title LIKE 'Dentist%'");
    setNetwork(online);
    await edit(String(before?.id), 'event');
    rename(`Dentist${online}`);
    await save();
    setNetwork(true);
    await desk.sync();
    expect(await atOffice(`Dentist${online}`)).toMatchObject([{ ownerId: before?.ownerId }]);
    expect(before?.ownerId).not.toBe(desk.userIntId);
  },
);
