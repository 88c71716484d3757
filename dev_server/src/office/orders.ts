import type { Call, Record_ } from '../contract.ts';
import { readMoment } from './dates.ts';
import { Declined, failure, read, success, write } from './endpoint.ts';
import { settleInspectionEvent } from './events.ts';
import { settleMails } from './mails.ts';
import { dropLooseCoupons, setControls, setCoupons, setFees, setPackage, setServices } from './orderParts.ts';
import { settlePayAtClose } from './payAtClose.ts';
import { type PersonKind, personOfOrder } from './people.ts';
import { refreshTotals } from './totals.ts';
import { fieldsIn, flag, int, isRecord, named, text } from './values.ts';

/** Fields that have the same name and form in a request and in an order. */
const plainFields = [
  'squareFeet',
  'yearBuilt',
  'salesPrice',
  'date',
  'duration',
  'addressLine1',
  'addressLine2',
  'city',
  'zip',
  'county',
  'latitude',
  'longitude',
  'closingDate',
];

/** Records that a request names by UUID: field of the request, its kind, field of the order, its key. */
const references = [
  ['orderTypeId', 'order-type', 'orderTypeId', 'intId'],
  ['foundationTypeId', 'foundation-type', 'foundationTypeId', 'intId'],
  ['state', 'state', 'state', 'intId'],
  ['inspector1Id', 'user', 'inspector1', 'intId'],
] as const;

const agents: [string, PersonKind][] = [
  ['buyersAgent', 'agent'],
  ['sellersAgent', 'agent'],
];

/** An order is scheduled when it has a date for that, and in progress until then. */
function scheduleOf(body: Record_, order: Record_): Record_ {
  const off = body.scheduledDate === undefined && flag(body.isInProgress);
  const scheduledDate =
    body.scheduledDate === undefined ? (order.scheduledDate ?? null) : readMoment(text(body.scheduledDate));
  return off ? { scheduledDate: null, isInProgress: true } : { scheduledDate, isInProgress: !scheduledDate };
}

function cancellationOf({ body, clock, user }: Call, order: Record_): Record_ {
  if (!text(body.isCancelled)) return {};
  if (!flag(body.isCancelled)) return { isCancelled: false, cancelledDate: null, canceledBy: null };
  return {
    isCancelled: true,
    cancelledDate: readMoment(text(body.cancelledDate)) ?? order.cancelledDate ?? clock.now(),
    canceledBy: int(body.canceledBy) ?? order.canceledBy ?? user.intId ?? null,
  };
}

/**
 * The order's own fields after a request. Fields that the request leaves out keep their values, except the
 * foundation.
 */
function fieldsOf(call: Call, order: Record_): Record_ {
  const { store, company, body } = call;
  const values = {
    ...fieldsIn('order', body, plainFields),
    ...scheduleOf(body, order),
    ...cancellationOf(call, order),
  };
  if (!values.date) delete values.date;
  for (const [field, kind, own, key] of references) {
    const found = named(store, kind, company, body[field]);
    if (found) values[own] = found[key] ?? null;
    else if (text(body[field]) && text(body[field]) !== '0')
      throw new Declined(`The order names an unknown ${kind}`);
    else if (field === 'foundationTypeId' || (field === 'orderTypeId' && body[field] === ''))
      values[own] = null;
  }
  const client = isRecord(body.client) ? personOfOrder(call, 'client', body.client) : null;
  if (client) values.client = client;
  for (const [field, kind] of agents) {
    const agent = body[field];
    values[field] = isRecord(agent) ? personOfOrder(call, kind, agent) : null;
  }
  return values;
}

/** Changes a stored order and what depends on it: totals, event and e-mails. Tells the other devices. */
export function changeOrder(call: Call, before: Record_, values: Record_): void {
  const { store, company } = call;
  const order = store.update('order', company, String(before.id), values);
  if (!order) return;
  refreshTotals(store, company, order.orderId ?? null);
  settleInspectionEvent(store, company, order);
  settleMails(call, order, before);
  call.push({ title: 'Order Updated --->', orderUUID: String(order.id) });
}

/** Applies a request to a new or a stored order. */
function applyRequest(call: Call, order: Record_) {
  const { body } = call;
  const values = fieldsOf(call, order);
  setPackage(call, order, body.packageId);
  setServices(call, order, body.servicesId);
  if (Array.isArray(body.fees)) setFees(call, order, body.fees);
  if (Array.isArray(body.coupons)) setCoupons(call, order, body.coupons);
  dropLooseCoupons(call, order);
  setControls(call, order);
  changeOrder(call, order, { ...values, pacFlag: settlePayAtClose(call, order) });
  return call.answer('order', String(order.id), '$select=*,inspector1Id,grandTotal');
}

function createOrder(call: Call) {
  const { store, company, body, user, clock } = call;
  const id = text(body.orderUUID).toLowerCase();
  if (id && (store.find('order', company, { id }) ?? store.find('order', company, { id, deleted: true }))) {
    throw new Declined('Order exist');
  }
  const creator = named(store, 'user', company, body.createdById) ?? user;
  const createdDate = readMoment(text(body.createdDate)) ?? clock.now();
  const order = store.insert('order', company, {
    ...(id && { id }),
    createdById: creator.intId ?? null,
    createdDate,
    source: text(body.source),
    office: user.office ?? null,
    // Devices cannot show an order without a state or a date.
    state: store.find('office', company, { id: user.office ?? null })?.state ?? null,
    date: createdDate,
  });
  return applyRequest(call, order);
}

const missing = { message: 'Order not found' };

function deleteOrder({ store, company, params, push }: Call) {
  const order = named(store, 'order', company, params.id);
  if (order) {
    const { id = null, orderId = null } = order;
    store.remove('order', company, { id });
    store.remove('event', company, { orderId });
    store.remove('event', company, { radonOrderId: orderId });
    store.remove('radon', company, { orderId });
    store.remove('email-event', company, { orderId, sent: false });
    push({ title: 'Order Deleted', orderUUID: String(id) });
  }
  return { message: 'The order was deleted' };
}

export const orderEndpoints = [
  write('POST', '/order', createOrder),
  write('PUT', '/order/{id}', (call) => {
    const order = named(call.store, 'order', call.company, call.params.id);
    return order ? applyRequest(call, order) : missing;
  }),
  write('DELETE', '/order/{id}', deleteOrder),
  write('GET', '/mark-inspection-schedule', (call) => {
    const order = named(call.store, 'order', call.company, call.query.id);
    if (!order) return failure(missing.message);
    changeOrder(call, order, { scheduledDate: call.clock.now(), isInProgress: false });
    return success('The inspection is scheduled');
  }),
  write('GET', '/reassign-inspector', (call) => {
    const { store, company, query } = call;
    const order = named(store, 'order', company, query.id);
    const inspector = named(store, 'user', company, query.inspectorId);
    if (!order || !inspector) return failure(order ? 'This inspector does not exist' : missing.message);
    changeOrder(call, order, { inspector1: inspector.intId ?? null });
    return success('The inspection has another inspector');
  }),
  read('/next-scheduled-inspection', ({ store, company, user, query, clock }) => {
    const [next] = store.rows(
      `SELECT o.id FROM "order" o
       WHERE o.company = ?1 AND o.deleted = 0 AND o."isCancelled" = 0 AND o."scheduledDate" IS NOT NULL
         AND ?2 IN (o.inspector1, o.inspector2, o.inspector3, o.inspector4, o.inspector5,
                    o.inspector6, o.inspector7, o.inspector8, o.inspector9, o.inspector10)
         AND datetime(o.date, o.duration || ' minutes') > ?3
       ORDER BY o.date, o."orderId" LIMIT 1`,
      company,
      Number(user.intId),
      readMoment(text(query.date)) ?? clock.now(),
    );
    return { data: next ? { orderId: next.id ?? null } : null };
  }),
  read('/number-of-appointment', ({ store, company, query }) => {
    const [row] = store.rows(
      'SELECT COUNT(*) AS count FROM event e WHERE e.company = ? AND e.deleted = 0 AND e."startDate" BETWEEN ? AND ?',
      company,
      readMoment(text(query.startDate)) ?? '',
      readMoment(text(query.endDate)) ?? '',
    );
    return { data: row?.count ?? 0 };
  }),
];
