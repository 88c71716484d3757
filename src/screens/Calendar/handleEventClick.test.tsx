import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { dayjs } from '@/foundation/format/dates';
import { setNetwork } from '@/platform/network/index.node';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { loadCalendarDay } from '@/store/calendar/calendarDay';
import { type AppStore, createStore } from '@/store/createStore';
import { setCalendar } from '@/store/slices';
import { copyOffice } from '../../../tests/support/phoneCopy';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { handleEventClick, openMoreAppointments } from './handleEventClick';

let services: TestServices;
let store: AppStore;
const navigate = vi.fn();
const navigation = { navigate, getParent: () => undefined } as never;

beforeAll(async () => {
  services = await startServices();
  await signIn();
  await copyOffice();
});
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  navigate.mockReset();
  store = createStore();
});
afterEach(() => setNetwork(true));
afterAll(() => services.close());

/** An entry of that kind, on whatever day the company has one. */
async function find(type: CalendarEvent['type']): Promise<CalendarEvent> {
  for (let day = -14; day < 21; day++) {
    store.dispatch(setCalendar({ selectedDate: dayjs().add(day, 'day') }));
    const shown = await store.dispatch(loadCalendarDay(true));
    const entry = shown?.events.find((event) => event.type === type);
    if (entry) return entry;
  }
  throw new Error(`There is no ${type}`);
}

const opened = async (entry: CalendarEvent) => {
  await store.dispatch(handleEventClick(navigation, entry));
  return navigate.mock.calls.at(-1)?.slice(0, 2);
};

it('a radon appointment is ahead as long as its order is, and known by its kind', async () => {
  const radon = await find('RADON');
  const [yesterday, tomorrow] = [dayjs().subtract(1, 'day'), dayjs().add(1, 'day')];
  const radonOrder = { ...radon.radonOrder, date: tomorrow } as CalendarEvent['radonOrder'];
  expect(await opened({ ...radon, startDate: yesterday, radonOrder })).toMatchObject([
    'RadonDetails',
    { orderId: radon.id, intId: radon.intId, isFuture: true, isKnownRadon: true },
  ]);
  const past = { ...radonOrder, date: yesterday } as CalendarEvent['radonOrder'];
  const unknown = { ...radon, startDate: yesterday, radonOrder: past, radonAppointmentTypeId: 999 };
  expect(await opened(unknown)).toMatchObject(['RadonDetails', { isFuture: false, isKnownRadon: false }]);
});

it('each kind opens its own page', async () => {
  const pages = {
    SCHEDULED_INSPECTION: ['InspectionDetails', { isScheduled: true }],
    UNSCHEDULED_INSPECTION: ['InspectionDetails', { isScheduled: false }],
    ANCILLARY_SERVICE: ['AncillaryServiceDetail', {}],
    EVENT: ['CalendarEventDetail', {}],
  } as const;
  for (const [type, page] of Object.entries(pages))
    expect(await opened(await find(type as CalendarEvent['type'])), type).toMatchObject(page);
});

it('what has no room opens the week’s list, which only the office has', () => {
  openMoreAppointments(navigation);
  expect(navigate.mock.calls[0]?.slice(0, 2)).toMatchObject([
    'ListOfAppointmentsScreen',
    { tabActive: 'inspectors', nameOfStat: 'week' },
  ]);
  setNetwork(false);
  openMoreAppointments(navigation);
  expect(navigate).toHaveBeenCalledTimes(1);
  const { alert } = currentNotices();
  expect(alert?.title).toBe('Unable to load the inspection');
  pressAlertButton(alert!.buttons[0]!);
});
