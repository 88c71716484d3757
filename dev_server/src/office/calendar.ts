/** Events, radon and ancillary appointments. */
import type { Call, Record_, Value } from '../contract.ts';
import { addMinutes } from '../seed/moments.ts';
import { minutesBetween, readMoment } from './dates.ts';
import { Declined, failure, success, write } from './endpoint.ts';
import { eventFields, isInspection } from './events.ts';
import { changeOrder } from './orders.ts';
import { removeFromSeries, repeat, rewriteSeries } from './series.ts';
import { fieldsIn, flag, int, named, num, text } from './values.ts';

const tell = ({ push }: Call, title: 'Event Updated' | 'Event Deleted', event: Record_) =>
  push({ title, eventId: String(event.id) });

const eventOf = ({ store, company }: Call, id: Record_[string] | undefined) =>
  named(store, 'event', company, id);

const answerOf = ({ answer }: Call, event: Record_) =>
  answer(
    'event',
    String(event.id),
    event.radonOrderId
      ? '$select=*,radonAppointmentTypeName&$expand=radonOrder($select=id,orderId,date;)'
      : '',
  );

function createEvent(call: Call) {
  const { store, company, body, user, clock } = call;
  const values = { ownerId: user.intId ?? null, createdDate: clock.now(), ...eventFields(body) } as Record_;
  if (!values.title || !values.startDate) throw new Declined('An event needs a title and a start');
  const event = store.insert('event', company, { endDate: values.startDate, ...values });
  tell(call, 'Event Updated', event);
  return answerOf(call, event);
}

/** An inspection takes place when its order says, so a moved event changes the order. */
function moveInspection(call: Call, event: Record_, values: Record_): void {
  const order = named(call.store, 'order', call.company, event.orderId);
  if (!order) return;
  const [start, end] = [text(values.startDate ?? event.startDate), text(values.endDate)];
  changeOrder(call, order, {
    date: start,
    ...(end > start && { duration: minutesBetween(start, end) }),
    ...(values.ownerId !== undefined && { inspector1: values.ownerId }),
  });
}

const contact = [
  'contactType',
  'contactOtherName',
  'contactOtherMobilePhone',
  'contactOtherEmail',
  'radonEquipmentId',
];

function changeEvent(call: Call) {
  const { store, company, params, body } = call;
  const event = eventOf(call, params.id);
  if (!event) return {};
  const values = eventFields(body);
  if (isInspection(event)) moveInspection(call, event, values);
  else {
    if (event.radonOrderId) {
      delete values.title;
      const date = values.startDate ?? event.startDate ?? null;
      const radon = store.find('radon', company, { calendarEventId: event.intId ?? null });
      if (radon)
        store.update('radon', company, Number(radon.id), { ...fieldsIn('radon', body, contact), date });
    }
    store.update('event', company, String(event.id), values);
    tell(call, 'Event Updated', event);
  }
  return answerOf(call, event);
}

function editSeries(call: Call) {
  const { store, company, query } = call;
  const event = eventOf(call, query.eventUUId);
  if (!event) return success('There is nothing left to change');
  const values: Record_ = { ...eventFields(query), description: text(query.description) };
  values.isRecurring = flag(query.recurring) ? (int(query.rid) ?? 0) : 0;
  if (!values.isRecurring) values.recurringDate = null;
  const first = rewriteSeries(store, company, event, values);
  tell(call, 'Event Updated', first);
  return { ...success('The series was changed'), id: first.id ?? null };
}

function deleteEvent(call: Call) {
  const { store, company, params, body } = call;
  const event = eventOf(call, params.id);
  if (event) {
    const { intId = null, recurringId = null } = event;
    const order = isInspection(event) ? named(store, 'order', company, event.orderId) : undefined;
    if (order) changeOrder(call, order, { scheduledDate: null, isInProgress: true });
    else if (flag(body.deleteRecurrenceSeries) && recurringId)
      store.remove('event', company, { recurringId });
    else removeFromSeries(store, company, event);
    store.remove('radon', company, { calendarEventId: intId });
    tell(call, 'Event Deleted', event);
  }
  return { message: 'The event was deleted' };
}

function createRadon(call: Call): Value {
  const { store, company, body, user } = call;
  const type = named(store, 'RadonAppointmentType', company, body.radonAppointmentTypeId);
  if (!type) throw new Declined('A radon appointment needs its type');
  const order = named(store, 'order', company, body.orderId);
  if (!order) return { message: 'Order not found' };
  const fields = eventFields(body);
  const startDate = fields.startDate ?? readMoment(text(body.date));
  if (!startDate) throw new Declined('A radon appointment needs a start');
  const event = store.insert('event', company, {
    ownerId: (named(store, 'user', company, body.userId) ?? user).intId ?? null,
    radonOrderId: order.orderId ?? null,
    radonAppointmentTypeId: type.typeId ?? null,
    radonEquipmentId: fields.radonEquipmentId ?? null,
    title: type.name ?? '',
    startDate,
    endDate: fields.endDate ?? startDate,
  });
  const calendarEventId = event.intId ?? null;
  const radon = store.insert('radon', company, {
    ...fieldsIn('radon', body, contact),
    calendarEventId,
    orderId: order.orderId ?? null,
    date: readMoment(text(body.date)) ?? startDate,
  });
  tell(call, 'Event Updated', event);
  return {
    id: radon.id ?? null,
    orderId: order.orderId ?? null,
    orderDate: order.date ?? null,
    calendarEventId,
  };
}

function createAncillary(call: Call) {
  const { store, company, query, user } = call;
  const order = named(store, 'order', company, query.orderId);
  if (!order) return failure('Order not found');
  const day = readMoment(text(query.startDate));
  const type = text(query.appointmentType);
  if (!day || !type) return failure('An appointment needs a type and a day');
  const startDate = addMinutes(day, num(query.startTime));
  const event = store.insert('event', company, {
    ownerId: (named(store, 'user', company, query.userId) ?? user).intId ?? null,
    orderId: order.orderId ?? null,
    title: (type === 'Other' && text(query.otherAppointmentType)) || type,
    startDate,
    endDate: addMinutes(startDate, 60),
  });
  tell(call, 'Event Updated', event);
  return {
    ...success('The appointment was booked'),
    calendarEventId: event.intId ?? null,
    id: event.id ?? null,
    orderId: order.orderId ?? null,
    orderDate: order.date ?? null,
  };
}

export const calendarEndpoints = [
  write('POST', '/event', createEvent),
  write('PUT', '/event/{id}', changeEvent),
  write('DELETE', '/event/{id}', deleteEvent),
  write('GET', '/create-calender-recurring-event', (call) => {
    const event = eventOf(call, call.query.eventUUId);
    if (event) {
      repeat(call.store, call.company, event);
      tell(call, 'Event Updated', event);
    }
    return success('The series was made');
  }),
  write('GET', '/edit-calender-recurring-event', editSeries),
  write('POST', '/radon', createRadon),
  write('DELETE', '/radon/{id}', (call) => {
    const { store, company, params } = call;
    const radon = named(store, 'radon', company, params.id);
    const event = radon && named(store, 'event', company, radon.calendarEventId);
    if (radon) store.remove('radon', company, { id: radon.id ?? null });
    if (event) {
      store.remove('event', company, { id: event.id ?? null });
      tell(call, 'Event Deleted', event);
    }
    return { message: 'The radon appointment was deleted' };
  }),
  write('GET', '/create-ancillary-service', createAncillary),
];
