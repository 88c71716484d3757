/** Text messages and e-mails that users send from the app, and the queue of an order's e-mails. */
import type { Call, Record_, Value } from '../contract.ts';
import { failure, read, success, write } from './endpoint.ts';
import { readQueue, sendMail } from './mails.ts';
import { commaList, flag, int, listOf, named, text } from './values.ts';

/** Texts a client the address of the order's page, after these words. */
const sendLink = (words: string) => (call: Call) => {
  // A client named in the request goes before the client of the order. Each refusal is an ordinary
  // answer given before anything is sent.
  const { store, company, query, base, send } = call;
  const order = named(store, 'order', company, query.orderUUID);
  const client =
    named(store, 'client', company, query.clientUUID) ?? named(store, 'client', company, order?.client);
  if (!order) return failure('Order not found');
  if (!client?.mobilePhone) return failure('The client has no mobile phone');
  if (!client.sendSMS) return failure('The client does not accept text messages');
  const address = `${base}/office/${company}/my-inspection/agreement/${text(order.id)}`;
  // `send` belongs to the call that `write` prepared, so the message waits until the transaction
  // has ended.
  send({ kind: 'sms', to: text(client.mobilePhone), text: `${words} ${address}` });
  return success('The message was sent');
};

/**
 * The agent's own dashboard address is used if there is one, otherwise the company's office page.
 */
const dashboard = ({ base, company }: Call, agent?: Record_) =>
  `Your inspections at a glance: ${text(agent?.dashboardUrl) || `${base}/office/${company}/`}`;

/**
 * The agent is optional here. A request with a number and a consenting `sendSMS` is enough, and
 * the text then links to the office page.
 */
function sendDashboardLink(call: Call) {
  const { store, company, query, send } = call;
  const agent = named(store, 'agent', company, query.agentUUID);
  const phone = text(query.mobileNumber) || text(agent?.mobilePhone);
  if (!phone) return failure('There is no mobile phone to send to');
  // A `sendSMS` in the request decides even when it says no. Only when it is empty does the
  // agent's own setting count.
  if (!(text(query.sendSMS) ? flag(query.sendSMS) : agent?.sendSMS)) {
    return failure('This person does not accept text messages');
  }
  send({ kind: 'sms', to: phone, text: dashboard(call, agent) });
  return success('The link was sent');
}

/**
 * The order matters: contact type 1 stands for the first entry, 2 for the second and 3 for the
 * third.
 */
const mobilePhones = ['mobilePhone', 'mobilePhone2', 'mobilePhone3'];

/** Each phone has its own line in the answer. */
function sendAgentLink(call: Call): Value {
  const { store, company, query, send } = call;
  const agent = named(store, 'agent', company, query.agentUUID);
  if (!agent) return { status: 'error', message: ['This agent does not exist'] };
  // Type 2 becomes index 1 and so `mobilePhone2`. A type that is 0, unreadable or too high finds
  // no field, and its empty result is filtered out below.
  const chosen = listOf(query.contactTypes).map((type) =>
    text(agent[mobilePhones[(int(type) ?? 0) - 1] ?? '']),
  );
  const phones = [text(query.mobileNumber), ...chosen].filter(Boolean);
  for (const to of phones) send({ kind: 'sms', to, text: dashboard(call, agent) });
  return phones.length
    ? { status: 'success', message: phones.map((phone) => `The link was sent to ${phone}`) }
    : { status: 'error', message: ['There is no mobile phone to send to'] };
}

/**
 * Puts an entry into the spelling that the answer uses, with a default for each field that may be
 * absent. An entry without `active` counts as active.
 */
const queueEntry = (entry: Record_): Value => ({
  Id: entry.id ?? null,
  schema: { Active: entry.active ?? true, Name: entry.name ?? '' },
  OnHold: entry.onHold ?? false,
  Sent: entry.sent ?? false,
  SentUUID: entry.sentUUID ?? [],
  SendDateTime: entry.sendDateTime ?? null,
  Read: entry.read ?? false,
  Bounce: entry.bounce ?? false,
  recipients: entry.recipients ?? [],
});

/**
 * A failure returned here does not undo changes the way a thrown `Declined` does, so the checks
 * come before the first change of the store.
 */
function changeQueue(call: Call) {
  const { store, company, query } = call;
  const entry = named(store, 'email-event', company, query.emailEventQueueId);
  if (!entry) return failure('This e-mail does not exist');
  const action = text(query.action);
  if (action === 'Delete') {
    store.remove('email-event', company, { id: entry.id ?? null });
    return success('The e-mail was deleted');
  }
  if (action !== 'Send' && action !== 'Resend')
    return failure('An e-mail can be sent, sent again or deleted');
  // Clears what is known about the earlier sending, so that `read` and `bounce` describe the new
  // one. `sendMail` does not touch these two fields.
  if (action === 'Resend')
    store.update('email-event', company, Number(entry.id), { read: false, bounce: false });
  sendMail(call, entry);
  return success('The e-mail was sent');
}

/** Sends an e-mail to each address in a list. */
function sendToAll({ send }: Call, addresses: string[], subject: string, words: string) {
  // An empty list is reported as a failure, since the loop would otherwise send nothing and still
  // answer with success.
  if (!addresses.length) return failure('There is no address to send to');
  for (const to of addresses) send({ kind: 'email', to, subject, text: words });
  return success('The e-mail was sent');
}

/**
 * Most of these are GET requests but go through `write`, because they send messages or change
 * records. That includes `/get-email-event`: `readQueue` sends what is due and marks it before the
 * queue is returned.
 */
export const messageEndpoints = [
  write('GET', '/send-payment-link', sendLink('Please pay for your inspection:')),
  write('GET', '/send-sign-agreement-link', sendLink('Please sign the agreement for your inspection:')),
  write('GET', '/send-red-dashboard-link', sendDashboardLink),
  write('GET', '/send-red-link', sendAgentLink),
  read('/get-send-sample-report-id', ({ store, company, base }) => ({
    data: store.list('sample-report', company).map(({ label = '', key = '', thumb }) => ({
      sampleReportSelectOptions: label,
      sampleReportSelectedKey: key,
      sampleReportThumb: text(thumb).startsWith('/') ? base + text(thumb) : text(thumb),
    })),
  })),
  write('GET', '/send-sample-report', (call) => {
    // The report is looked up among the company's own records by its key, and its label is the
    // whole text of the e-mail.
    const key = text(call.query.templateId);
    const report = call.store.find('sample-report', call.company, { key });
    if (!report) return failure('This sample report does not exist');
    return sendToAll(call, commaList(call.query.to), 'Sample report', text(report.label));
  }),
  write('GET', '/get-email-event', (call) => ({
    data: readQueue(call, int(call.query.orderId) ?? 0).map(queueEntry),
  })),
  write('GET', '/email-event-action', changeQueue),
  write('GET', '/send-email-template', (call) => {
    const { store, company, query } = call;
    const template = named(store, 'email-template', company, query.templateId);
    // The order is required but adds nothing to the e-mail.
    if (!named(store, 'order', company, query.orderId)) return failure('Order not found');
    // The user's own message comes first, then the template's text, with a blank line between
    // them. An empty part leaves no gap, and a missing template is no error.
    const words = [text(query.message), text(template?.text)].filter(Boolean).join('\n\n');
    return sendToAll(call, commaList(query.emails), text(template?.subject) || text(template?.name), words);
  }),
  write('POST', '/user-in-app-rating', () => success('Thank you')),
];
