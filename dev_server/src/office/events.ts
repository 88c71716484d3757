import type { Company, Record_, Store } from '../contract.ts';
import { endOf, readMoment } from './dates.ts';
import { fieldsIn, text } from './values.ts';

/** The one event that stands for an order's inspection; ancillary events have a title. */
const inspection = (orderId: Record_[string]): Record_ => ({ orderId, title: '' });

export const isInspection = (event: Record_): boolean => Boolean(event.orderId) && !event.title;

/**
 * Creates, moves or removes the event of an order's inspection. There is one while the order is scheduled and not
 * cancelled.
 */
export function settleInspectionEvent(store: Store, company: Company, order: Record_): void {
  const event = store.find('event', company, inspection(order.orderId ?? null));
  const start = text(order.date);
  if (!order.scheduledDate || order.isCancelled || !start) {
    if (event) store.remove('event', company, { id: event.id ?? null });
    return;
  }
  const values = {
    ownerId: order.inspector1 ?? order.createdById ?? null,
    startDate: start,
    endDate: endOf(start, order.duration),
  };
  if (event) store.update('event', company, String(event.id), values);
  else store.insert('event', company, { ...inspection(order.orderId ?? null), ...values });
}

const changeable = [
  'ownerId',
  'title',
  'description',
  'location',
  'allDay',
  'startDate',
  'endDate',
  'recurringDate',
  'isRecurring',
  'radonEquipmentId',
];
/** An event without one of these would vanish from the calendar or turn into one of another kind. */
const needed = ['ownerId', 'title', 'startDate', 'endDate'];

/** The fields of an event in a request. A date without a time is completed by `startTime` or `endTime`. */
export function eventFields(body: Record_): Record_ {
  const values = fieldsIn('event', body, changeable);
  if (values.startDate) values.startDate = readMoment(text(body.startDate), text(body.startTime));
  if (values.endDate) values.endDate = readMoment(text(body.endDate), text(body.endTime));
  for (const field of needed) if (!values[field]) delete values[field];
  return values;
}
