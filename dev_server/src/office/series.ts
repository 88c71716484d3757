import type { Company, Record_, Store } from '../contract.ts';
import { addDays, dayOf } from '../seed/moments.ts';
import { addMonths, endOf, minutesBetween } from './dates.ts';

/** The start of the next event of a series, by the number in `isRecurring`. */
const steps: Record<number, (start: string, times: number) => string> = {
  1: addDays,
  2: (start, times) => addDays(start, 7 * times),
  3: addMonths,
  4: (start, times) => addMonths(start, 3 * times),
  5: (start, times) => addMonths(start, 12 * times),
};

/** Ten years of daily events: a mistyped last day must not fill the calendar for ever. */
const most = 3660;

/** The events of a series, sorted by their start; only the event itself if it belongs to none. */
const membersOf = (store: Store, company: Company, event: Record_): Record_[] =>
  event.recurringId
    ? store.list('event', company, { recurringId: event.recurringId }).sort(byStart)
    : [event];

const byStart = (one: Record_, other: Record_) =>
  String(one.startDate).localeCompare(String(other.startDate));

/** Creates the events after the first one of a series again. */
export function repeat(store: Store, company: Company, first: Record_): void {
  for (const { id = null } of membersOf(store, company, first)) {
    if (id !== first.id) store.remove('event', company, { id });
  }
  const step = steps[Number(first.isRecurring)];
  const start = String(first.startDate);
  const head = store.update('event', company, String(first.id), {
    recurringId: step ? (first.intId ?? 0) : 0,
  });
  if (!step || !head) return;
  const length = minutesBetween(start, String(first.endDate));
  const lastDay = String(first.recurringDate ?? dayOf(addMonths(start, 12)));
  const { id: _id, intId: _intId, ...values } = head;
  for (let times = 1; times < most; times += 1) {
    const next = step(start, times);
    if (dayOf(next) > lastDay) return;
    store.insert('event', company, { ...values, startDate: next, endDate: endOf(next, length) });
  }
}

/** Changes the first event of a series and creates the others again. */
export function rewriteSeries(store: Store, company: Company, event: Record_, values: Record_): Record_ {
  const members = membersOf(store, company, event);
  const head = members.find(({ intId }) => intId === event.recurringId) ?? members[0] ?? event;
  const first = store.update('event', company, String(head.id), values) ?? head;
  repeat(store, company, first);
  return first;
}

/** Removes one event; when it was the first of its series, the next one takes that place. */
export function removeFromSeries(store: Store, company: Company, event: Record_): void {
  store.remove('event', company, { id: event.id ?? null });
  if (!event.recurringId || event.recurringId !== event.intId) return;
  const rest = membersOf(store, company, event);
  for (const { id } of rest) store.update('event', company, String(id), { recurringId: rest[0]?.intId ?? 0 });
}
