/** What users add to an order: notes, payments, files and the photo; and their working hours. */
import type { Call, Company, Record_, Store, Value } from '../contract.ts';
import { readMoment } from './dates.ts';
import { Declined, failure, read, success, write } from './endpoint.ts';
import { changeOrder } from './orders.ts';
import { fieldsIn, flag, listOf, named, text } from './values.ts';

const orderOf = ({ store, company }: Call, id: Value | undefined) => named(store, 'order', company, id);
const orderGone = { message: 'Order not found' };

/** The users who get a new note by e-mail, by the flag of the request that asks for it. */
const readers: Record<string, (user: Record_, order: Record_) => boolean> = {
  send_email_to_owners: (user) => Boolean(user.isOwner),
  send_email_to_managers: (user) => Boolean(user.isManager),
  send_email_to_inspectors: (user, order) =>
    Array.from({ length: 10 }, (_, index) => order[`inspector${index + 1}`]).includes(user.intId),
};

function addNote(call: Call) {
  const { store, company, query, user, clock, send } = call;
  const order = orderOf(call, query.oid);
  const note = text(query.note);
  if (!order || !note) return failure(order ? 'A note needs a text' : orderGone.message);
  const { orderId = null } = order;
  store.insert('order-note', company, {
    orderId,
    ownerId: user.intId ?? null,
    date: clock.now(),
    text: note,
  });
  const asked = Object.entries(readers).filter(([name]) => flag(query[name]));
  for (const colleague of store.list('user', company, { isActive: true })) {
    if (asked.some(([, reads]) => reads(colleague, order))) {
      send({
        kind: 'email',
        to: text(colleague.email),
        subject: `Note on order ${text(orderId)}`,
        text: note,
      });
    }
  }
  return success('The note was added');
}

function addPayment(call: Call) {
  const { store, company, body, clock } = call;
  const order = orderOf(call, body.orderId);
  if (!order) return orderGone;
  const values = fieldsIn('order-payment', body);
  if (!Number(values.amountDue)) throw new Declined('A payment needs an amount');
  const { orderId = null } = order;
  const payment = store.insert('order-payment', company, {
    ...values,
    orderId,
    paymentDate: values.paymentDate ?? clock.now(),
  });
  if (flag(body.pac)) {
    const pac = store.find('pac', company, { orderId });
    if (pac) store.update('pac', company, Number(pac.id), { statusText: 'Paid at closing' });
  }
  changeOrder(call, order, {});
  return call.answer('order-payment', Number(payment.id));
}

/** Completes the order. A second report does not change who completed it and when. */
export function completeOrder(
  store: Store,
  company: Company,
  order: Record_,
  user: Record_,
  now: string,
): void {
  const { id, orderId = null } = order;
  store.update('order', company, String(id), {
    completedDate: order.completedDate ?? now,
    completedByUser: order.completedByUser ?? user.intId ?? null,
    reportNumber: text(order.reportNumber) || String(orderId),
  });
  const waiting = store.find('email-event', company, { orderId, name: 'Report Ready', sendDateTime: null });
  if (waiting) store.update('email-event', company, Number(waiting.id), { sendDateTime: now });
}

function addFile(call: Call): Value {
  const { store, company, body, files, user, clock } = call;
  const order = orderOf(call, body.id) ?? orderOf(call, body.uuid);
  if (!order) return orderGone;
  const upload = files.file;
  const filename = text(body.filename) || (upload?.name ?? '');
  const record = store.insert('order-file', company, {
    orderId: order.orderId ?? null,
    title: text(body.title),
    date: readMoment(text(body.date)) ?? clock.now(),
    filename,
  });
  const { id, intId } = record;
  const path = `order-file/${String(id)}`;
  if (upload) store.writeFile(company, path, upload);
  const url = upload ? `/office/${company}/${path}` : text(body.url);
  if (!url) throw new Declined('A file needs its content or an address');
  store.update('order-file', company, String(id), {
    url,
    downloadUrl: url,
    deleteUrl: `/office/${company}/api/delete-inspection-report?ofId=${String(intId)}`,
    publicAccessLink: flag(body.isPublic ?? body.public) ? url : '',
  });
  if (text(body['complete-order']) !== 'false') completeOrder(store, company, order, user, clock.now());
  call.push({ title: 'Order Updated --->', orderUUID: String(order.id) });
  return call.answer(
    'order-file',
    String(id),
    '$select=*,filename,reportUrl,downloadUrl,deleteUrl,publicAccessLink',
  );
}

function setPhoto(call: Call) {
  const { store, company, body, files } = call;
  const order = orderOf(call, body.orderId);
  if (!order || !files.image) return failure(order ? 'The picture is missing' : orderGone.message);
  const photo = `photo/${text(order.orderId)}`;
  store.writeFile(company, photo, files.image);
  store.update('order', company, String(order.id), { photo });
  call.push({ title: 'Order Updated --->', orderUUID: String(order.id) });
  return success('The photo was stored');
}

/** Control values of the orders named, for the controls named or for all. */
const controlValues = ({ store, company, query }: Call, orderIds: Value[]): Value => {
  const control = listOf(query.controlNames);
  const values = store.list('control-value', company, {
    orderId: orderIds,
    ...(control.length && { control }),
  });
  return {
    data: values.map(({ id = null, orderId = null, control: name = null, value = null }) => ({
      id,
      orderId,
      control: name,
      value,
    })),
  };
};

export const recordEndpoints = [
  write('GET', '/add-note', addNote),
  write('PUT', '/order-note/{id}', ({ store, company, params, body, answer }) => {
    const note = named(store, 'order-note', company, params.id);
    if (!note) return { message: 'Note not found' };
    store.update('order-note', company, Number(note.id), { text: text(body.text) });
    return answer('order-note', Number(note.id));
  }),
  write('POST', '/order-payment', addPayment),
  write('POST', '/order-file', addFile),
  write('GET', '/delete-inspection-report', ({ store, company, query }) => {
    const file = named(store, 'order-file', company, query.ofId);
    if (file) store.remove('order-file', company, { id: file.id ?? null });
    return success('The file was deleted');
  }),
  write('POST', '/order-photo', setPhoto),
  write('GET', '/delete-property-photo', (call) => {
    const order = orderOf(call, call.query.orderId);
    if (order) {
      call.store.update('order', call.company, String(order.id), { photo: '' });
      call.push({ title: 'Order Updated --->', orderUUID: String(order.id) });
    }
    return { message: 'The photo was deleted' };
  }),
  write('POST', '/order-meta', (call) => {
    const { store, company, body } = call;
    const orderId = orderOf(call, body.orderId)?.orderId;
    if (!orderId) throw new Declined(orderGone.message);
    const [key, value] = [text(body.key), text(body.value)];
    const known = store.find('order-meta', company, { orderId, key });
    if (known) store.update('order-meta', company, Number(known.id), { value });
    else store.insert('order-meta', company, { orderId, key, value });
    return {};
  }),
  read('/fetch-multi-custom-widget-value', (call) => controlValues(call, listOf(call.query.orderIds))),
  read('/fetch-custom-widget-value', (call) => {
    const order = orderOf(call, call.query.orderId);
    return controlValues(call, order ? [order.orderId ?? null] : []);
  }),
  write('POST', '/timeclock', ({ store, company, body, user, answer }) => {
    const values = { userId: user.intId ?? null, ...fieldsIn('timeclock', body) };
    return answer('timeclock', Number(store.insert('timeclock', company, values).id));
  }),
  write('PUT', '/timeclock/{id}', ({ store, company, params, body, answer }) => {
    const record = named(store, 'timeclock', company, params.id);
    if (!record) return { message: 'Record not found' };
    store.update('timeclock', company, Number(record.id), fieldsIn('timeclock', body));
    return answer('timeclock', Number(record.id));
  }),
];
