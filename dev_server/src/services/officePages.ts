/*
 * Serves the web pages that clients and staff open in a browser: signing an agreement, property
 * photos, order files, a new password and inspection reports. `officePages` splits the path into
 * company, kind and id, and picks the handler from `kinds`; `reports` goes by a `guid` in the
 * query and searches through the companies. Handlers read and change the shared store, and what
 * would be sent to a phone or mailbox is written to the journal instead.
 */
import { randomBytes } from 'node:crypto';
import type { Company, Record_, Service, ServiceContext } from '../contract.ts';
import { accountByEmail } from './accounts.ts';
import { decode, formOf, notFound, png, uploaded } from './answers.ts';
import { type Html, html, page } from './page.ts';
import { hashPassword } from './passwords.ts';
import { house, noProperty } from './pictures/drawings.ts';
import { reportBody } from './reportWriter/reportPage.ts';

/**
 * What a page handler gets: `company` is already in lower case and known to the store, while `id`
 * is decoded but otherwise as it was requested, so each handler must check it.
 */
type Page = (asked: {
  request: Request;
  company: Company;
  /** What the path ends in. */
  id: string;
  context: ServiceContext;
}) => Response | Promise<Response>;

const gone = (what: string) => page('Not found', html`<p>There is no such ${what}.</p>`, 404);

/** "2026-05-14 09:00:00" as "Thursday, May 14, 2026 at 9:00 AM". */
const written = (moment: unknown): string =>
  new Date(`${String(moment).replace(' ', 'T')}Z`).toLocaleString('en-US', {
    timeZone: 'UTC',
    dateStyle: 'full',
    timeStyle: 'short',
  });

const sign = ({ store, clock, journal }: ServiceContext, company: Company, order: Record_): Record_ => {
  const orderId = order.orderId ?? null;
  // Both records change in one transaction, so the closing record and the order can't disagree
  // about the signature. Not each order has a closing record.
  const signed = store.transaction(() => {
    const closing = store.find('pac', company, { orderId });
    if (closing) store.update('pac', company, Number(closing.id), { isSigned: true, statusText: 'Signed' });
    return store.update('order', company, String(order.id), { hasSignature: true, signedDate: clock.now() });
  });
  const data = { title: 'Order Updated --->', orderUUID: String(order.id) };
  // Written after the transaction, so that the push tells of a change that is already stored.
  journal.add('push', { at: clock.now(), company, data });
  return signed ?? order;
};

/** The page on which a client reads and signs the agreement. */
const agreement: Page = async ({ request, company, id, context }) => {
  const { store } = context;
  // Replaced by the updated record after signing, so the same response already shows the signature
  // and its date.
  let order = store.find('order', company, { id: id.toLowerCase() });
  if (!order) return gone('agreement');
  // A name of blanks only becomes empty and signs nothing; the form then appears again.
  const name = request.method === 'POST' ? (await formOf(request)).name?.trim() : undefined;
  // Sending the form a second time doesn't sign again, so the first date stays.
  if (name && !order.hasSignature) order = sign(context, company, order);
  const client = store.find('client', company, { id: order.client ?? null });
  const office = store.find('company', company, {});
  const form = html`<form method="post"><label for="name">Your full name</label>
<input id="name" name="name" autocomplete="name" required maxlength="100" value="${client?.display}"><button>Sign</button></form>`;
  // A signature takes precedence over a cancellation, and the form appears only when there is
  // neither.
  const state = order.hasSignature
    ? html`<p class="done">${name ? `Thank you, ${name}. ` : ''}The agreement was signed on ${written(order.signedDate)}.</p>`
    : order.isCancelled
      ? html`<p class="done">This inspection was cancelled.</p>`
      : form;
  return page(
    'Inspection agreement',
    html`<p><b>${order.addressLine1}, ${order.city}</b><br>${written(order.date)}</p>
<p>${office?.name} inspects the house for ${client?.display ?? 'you'} and describes its condition on that day in a report.
The fee of $${Number(order.grandTotal).toFixed(2)} is due at the inspection${order.pacFlag ? ' or at the closing' : ''}.</p>${state}`,
  );
};

const photo: Page = ({ company, id, context: { store } }) => {
  // Orders are looked up by number here, so an id with anything but digits finds none.
  const order = /^\d+$/.test(id) ? store.find('order', company, { orderId: Number(id) }) : undefined;
  if (!order?.photo) return notFound();
  const file = store.readFile(company, String(order.photo));
  // An order that names a photo without a stored file gets a drawn house for its address, 400 by
  // 250. An order that names none was answered with "not found" above.
  return file ? uploaded(file) : png(house(String(order.addressLine1), 400, 250));
};

const orderFile: Page = ({ company, id, context: { store } }) => {
  // The record is looked up within the company first, and the file is read only if it exists.
  const file = store.find('order-file', company, { id }) && store.readFile(company, `order-file/${id}`);
  return file ? uploaded(file) : notFound();
};

/** The answer is the same for every address, so that it does not reveal who has an account. */
const password: Page = async ({ request, company, context }) => {
  const { store, clock, journal } = context;
  let done: Html | false = false;
  if (request.method === 'POST') {
    const { email = '' } = await formOf(request);
    const user = accountByEmail(store, company, email);
    if (user) {
      // Nine random bytes make twelve base64url characters, which can be typed without escaping.
      const fresh = randomBytes(9).toString('base64url');
      // The store keeps only the hash; the readable password appears only in the e-mail in the
      // journal. The old password stops matching at once.
      store.update('user', company, String(user.id), { passwordHash: hashPassword(fresh) });
      const [to, text] = [String(user.email), `Your new password is ${fresh}`];
      journal.add('email', { at: clock.now(), company, to, subject: 'Your new password', text });
    }
    // Set outside the check for a user, so known and unknown addresses get the same sentence.
    done = html`<p class="done">If ${email} has an account, a new password is on its way.</p>`;
  }
  return page(
    'Forgot your password?',
    html`${done}<p>We send a new one to your e-mail address.</p>
<form method="post"><label for="email">E-mail address</label><input id="email" name="email" type="email" autocomplete="email" required>
<button>Send a new password</button></form>`,
  );
};

/** The pages by their path below the company's key, without its last part. */
const kinds: Record<string, Page> = {
  'my-inspection/agreement': agreement,
  'propertyphoto/file': photo,
  'order-file': orderFile,
  welcome: password,
};

/** The web pages of the office; the part below "/{company key}/api" is the office service itself. */
export const officePages: Service = {
  name: 'office',
  handle: (request, path, context) => {
    if (path === '/no-propertyfound.png') return png(noProperty());
    // Splits before decoding, so an encoded slash stays inside its part. Empty parts vanish, which
    // makes a trailing slash harmless.
    const [key = '', ...rest] = path.split('/').filter(Boolean).map(decode);
    const company = key.toLowerCase();
    // Must come before the lookup in `kinds`: "/harborview/order-file/7" gives the id "7" and
    // leaves "order-file". For the same reason "welcome" needs one more part behind it.
    const id = rest.pop() ?? '';
    const known = context.store.find('company', company, {});
    const kind = kinds[rest.join('/')];
    if (known && kind) return kind({ request, company, id, context });
    // What gets past this line is the bare address of a known company.
    if (!known || id) return gone('page');
    return page(String(known.name), html`<p>The office website is not part of the local services.</p>`);
  },
};

/** The reports of all companies. The address is enough to read one. */
export const reports: Service = {
  name: 'report',
  handle: (request, _path, { store }) => {
    const guid = new URL(request.url).searchParams.get('guid') ?? '';
    // The first company with either an order or a report for the guid answers. An order without a
    // report still gets a page, which says that there is none yet; a report without an order
    // appears without a heading.
    for (const company of store.companies()) {
      const order = store.find('order', company, { id: guid.toLowerCase() });
      const report = store.find('report', company, { guid })?.document;
      if (!order && !report) continue;
      const heading =
        order && html`<p><b>${order.addressLine1}, ${order.city}</b><br>${written(order.date)}</p>`;
      const body = report
        ? reportBody(report as Record_)
        : html`<p>There is no report for this inspection yet.</p>`;
      return page('Inspection report', html`${heading}${body}`);
    }
    return gone('report');
  },
};
