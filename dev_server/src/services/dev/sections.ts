/*
 * Turns server state into HTML lists for a development page. One group of functions reads the
 * seeded store (accounts and special orders), another reads the journal (messages, pushes, log
 * lines, telemetry), and the last two get their records handed in by the caller. The journal lists
 * run through `newest`, so they show a limited tail with the latest entry on top. Apart from
 * `people`, the lists end in `live`, which sets the element id and the text for an empty list.
 * Nothing here writes to the store or the journal.
 */
import type { Record_, ServiceContext } from '../../contract.ts';
import { specialOrderKey } from '../../seed/specialOrders.ts';
import { accountsOf } from '../accounts.ts';
import { type Html, html } from '../page.ts';

const shown = 60;
/**
 * Expects entries in ascending order of time: of 100 entries it keeps the last 60 and puts number
 * 100 first. The slice is a copy, so reversing leaves the caller's array as it was.
 */
const newest = (entries: Record_[]) => entries.slice(-shown).reverse();

/**
 * Cuts the time out of a "2026-05-14 09:00:00" text: characters 11 to 18 are "09:00:00". A missing
 * moment gives an empty element.
 */
const clockTime = (moment: unknown) => html`<time>${String(moment ?? '').slice(11, 19)}</time>`;

/** A list that the page refreshes every two seconds. */
const live = (id: string, items: Html[], empty: string): Html =>
  html`<ul class="list" id="${id}" data-live tabindex="0">${
    items.length ? items : html`<li class="empty">${empty}</li>`
  }</ul>`;

/** Addresses in a text can be followed. */
const linked = (text: string): Html[] =>
  text
    .split(/(https?:\/\/\S+)/)
    .map((part, index) =>
      index % 2 ? html`<a href="${part}" target="_blank" rel="noreferrer">${part}</a>` : html`${part}`,
    );

/** The traits in which the users differ. */
const traits = (user: Record_): string[] => {
  const rights = user.privileges as Record_;
  // Each pair holds a condition and the tag it earns. Two conditions are negated, so a user
  // without those rights gets a tag that says so.
  const all: [Record_[string] | undefined | boolean, string][] = [
    [user.isOwner, 'Owner'],
    [user.isManager, 'Manager'],
    [user.isOfficeStaff, 'Office'],
    [user.isInspector, 'Inspector'],
    [user.radon, 'Radon'],
    [rights.VIEW_ALL_INSPECTIONS, 'Sees every calendar'],
    [!rights.VIEW_ALL_INSPECTIONS, 'Own calendar only'],
    [!rights.CREATE_INSPECTIONS, 'Cannot book'],
    [user.denyFeeVisibility, 'No fees'],
  ];
  // Tests for truthiness, so a field that is absent counts as not held.
  return all.flatMap(([holds, name]) => (holds ? [name] : []));
};

export const people = ({ store }: ServiceContext): Html => {
  const accounts = store
    .companies()
    .flatMap((company) => accountsOf(store, company).map((user) => ({ company, user })));
  // Somebody with accounts in several companies becomes one row, for example "harborview and
  // harborview-test". Name, initials, colour and traits in that row come from the first account
  // only. Addresses are compared exactly, so a different case would open a second row.
  const byEmail = Map.groupBy(accounts, ({ user }) => user.email);
  const items = [...byEmail].map(([email, [first, ...others]]) => {
    // A group has at least one member; the check is there to narrow the type.
    if (!first) return html``;
    const { user, company } = first;
    const companies = [company, ...others.map((other) => other.company)];
    return html`<li class="row"><span class="face" style="background:#${user.calendarBackgroundColor}" aria-hidden="true">${user.initials}</span>
<div><b>${email}</b><br><small>${user.display}, ${companies.join(' and ')}</small><br>
${traits(user).map((trait) => html`<span class="tag">${trait}</span>`)}</div>
<button data-do="copy" value="${email}" aria-label="Copy ${email}">Copy</button></li>`;
  });
  return html`<ul class="list people" id="people" data-live style="max-height:none">${items}</ul>`;
};

/** The seeded orders that show one thing each, with its name. */
const worthALook = ({ store }: ServiceContext): { title: string; order: Record_ }[] => {
  // Only the first company of the store is searched for special orders.
  const [company = ''] = store.companies();
  // The value of each matching entry serves as the title. An entry whose order can't be found is
  // dropped instead of leaving a gap.
  return store.list('order-meta', company, { key: specialOrderKey }).flatMap(({ orderId, value }) => {
    const order = store.find('order', company, { orderId: orderId ?? null });
    return order ? [{ title: String(value), order }] : [];
  });
};

/** Suggestions for the field that takes an order's UUID. */
export const orderChoices = (context: ServiceContext): Html[] =>
  worthALook(context).map(
    ({ title, order }) => html`<option value="${order.id}">${order.orderId} ${title}</option>`,
  );

export const specialOrders = (context: ServiceContext): Html => {
  const items = worthALook(context).map(({ title, order }) => {
    // Sixteen characters of the date leave out the seconds: "2026-05-14 09:00:00" becomes
    // "2026-05-14 09:00".
    return html`<li class="row"><div><b>${order.orderId}</b> ${title}<br><small>${String(order.date).slice(0, 16)} · ${order.addressLine1}</small></div>
<a href="/dev/records/order?orderId=${order.orderId}" target="_blank">Record</a></li>`;
  });
  return live('orders', items, 'This scenario has no orders.');
};

export const messages = ({ journal }: ServiceContext): Html => {
  // Both kinds are copied into one new array and labelled, because after merging nothing else
  // would tell them apart. Sorting that array in place doesn't disturb the journal.
  const all = [
    ...journal.list('sms').map((entry) => ({ ...entry, kind: 'Text message' })),
    ...journal.list('email').map((entry) => ({ ...entry, kind: 'E-mail' })),
  ] as Record_[];
  // The two lists were joined end to end, so they must be sorted before `newest` takes the tail;
  // otherwise e-mails could push out later text messages. Comparing as text gives time order
  // because the moments start with the year.
  const sorted = all.sort((one, other) => String(one.at).localeCompare(String(other.at)));
  const items = newest(sorted).map(
    ({
      at,
      kind,
      to,
      subject,
      text,
    }) => html`<li><div class="row"><div><span class="tag">${kind}</span> ${to}</div>${clockTime(at)}</div>
<p>${subject ? html`<b>${subject}</b><br>` : ''}${linked(String(text))}</p></li>`,
  );
  return live('messages', items, 'Nothing was sent so far. Send a payment link from an order, for example.');
};

export const pushes = ({ journal }: ServiceContext): Html => {
  const items = newest(journal.list('push')).map(({ at, company, data }) => {
    // The title becomes the headline, and the remaining values follow the company in small print.
    // A signed agreement, for instance, shows its order's UUID there.
    const { title, ...rest } = data as Record_;
    return html`<li class="row"><div>${title}<br><small>${company} · ${Object.values(rest).join(' ')}</small></div>${clockTime(at)}</li>`;
  });
  return live('pushes', items, 'No device was told anything so far.');
};

/** A log line carries the phone's own time, in milliseconds. */
const phoneTime = (timestamp: unknown): string => {
  const date = new Date(Number(timestamp));
  // An unreadable timestamp gives an empty string; without the check, part of "Invalid Date" would
  // show. The time appears in the time zone of the server process.
  return Number.isNaN(date.getTime()) ? '' : date.toTimeString().slice(0, 8);
};

export const logLines = ({ journal }: ServiceContext): Html => {
  const items = newest(journal.list('log')).map(
    ({ timestamp, text }) =>
      html`<li class="line"><time>${phoneTime(timestamp)}</time><span>${text}</span></li>`,
  );
  return live('logs', items, 'The app has reported nothing.');
};

export const telemetry = ({ journal }: ServiceContext): Html => {
  const entries = journal.list('telemetry');
  // `entry` may be null, in which case the name stays empty and the details show "null".
  const items = newest(entries).map(({ at, stream, entry }, index) => {
    const name = (entry as Record_ | null)?.name ?? '';
    // The key counts from the oldest entry, so it stays with its entry while the journal grows at
    // the end: with 100 entries the newest has key 100, and after one more it moves to index 1 and
    // still gets 101 - 1 = 100. The index alone would shift with each new entry.
    return html`<li><details data-key="${entries.length - index}"><summary class="line"><time>${String(at).slice(11, 19)}</time>
<span><b>${stream}</b> ${name}</span></summary><pre>${JSON.stringify(entry, null, 2)}</pre></details></li>`;
  });
  return live('telemetry', items, 'The app has measured nothing.');
};

export const requests = (received: Record_[]): Html => {
  // Copied before reversing, since the array belongs to the caller. The list is not cut to the
  // newest 60 here.
  const items = [...received].reverse().map(({ at, method, service, path, query, status, user }) => {
    const state = Number(status);
    // Redirects count as good. A missing status becomes NaN, which fails both comparisons, so it
    // is marked bad and shown as a dash.
    const kind = state >= 200 && state < 400 ? 'good' : 'bad';
    return html`<li class="line"><time>${String(at).slice(11, 19)}</time><b class="${kind}">${state || '–'}</b>
<span>${method} <b>${service}${path}</b> <small>${query ? `?${String(query).slice(0, 160)}` : ''}</small><br><small>${user}</small></span></li>`;
  });
  return live('requests', items, 'Nobody has asked for anything since the last start.');
};

export const faults = (waiting: Record_[]): Html => {
  // Keeps the order in which the faults were handed in. Only the values of `match` are shown, and
  // a fault without one shows just its name and the count that is left.
  const items = waiting.map(
    ({ fault, match, left }) =>
      html`<li class="line"><b>${left} ×</b><span><b>${fault}</b> ${Object.values((match ?? {}) as Record_).join(' ')}</span></li>`,
  );
  return live('faults', items, 'No fault waits for a request.');
};
