import { readFileSync } from 'node:fs';
import { readBody } from '../../body.ts';
import type { Record_, Service, ServiceContext } from '../../contract.ts';
import { json, notFound } from '../answers.ts';
import { Html, html } from '../page.ts';
import * as draw from './sections.ts';

const text = (file: string) => new Html(readFileSync(new URL(file, import.meta.url), 'utf8'));
const [style, script] = [text('page.css'), text('page.js')];

/** What the server adds for this page. */
interface Watched extends ServiceContext {
  requests?: { latest(count: number): Promise<Record_[]> };
  faults?: { waiting(): Record_[] };
}

const scenarios = [
  ['standard', 'Standard', 'A busy company, 260 orders'],
  ['empty', 'Empty', 'No people, no orders'],
  ['large', 'Large', '50,000 orders, takes a few seconds'],
];

const news = ['Order Updated --->', 'Order Deleted', 'Event Updated', 'Event Deleted'];

const section = (id: string, title: string, ...content: unknown[]) =>
  html`<section aria-labelledby="${id}-title" id="${id}-section"><h2 id="${id}-title">${title}</h2>${content}</section>`;

const jumps = [
  ['people', 'Sign in'],
  ['orders', 'Orders'],
  ['data', 'Data'],
  ['messages', 'Messages'],
  ['push', 'Push'],
  ['requests', 'Requests'],
  ['logs', 'Log'],
  ['telemetry', 'Telemetry'],
];

/** The button beside the title of a list that empties it. */
const clearing = (path: string, label: string) =>
  html`<button class="beside" data-do="clear" value="${path}" aria-label="${label}">Clear</button>`;

const page = async (context: Watched): Promise<Response> => {
  const { store, clock, requests, faults } = context;
  const options = (values: string[]) => values.map((value) => html`<option>${value}</option>`);
  const said = html`<p role="status"></p>`;
  const body = html`<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>Local services</title><link rel="icon" href="data:,"><style>${style}</style>
<header><div class="top"><h1>Local services</h1><time id="clock" data-live>${clock.now().slice(0, 16)}</time></div>
<nav aria-label="Sections">${jumps.map(([id, name]) => html`<a href="#${id}-section">${name}</a>`)}</nav></header>
<main><div class="column">
${section('people', 'Sign in', html`<div class="row secret"><div>Everybody’s password is <b>password</b>.</div><button data-do="copy" value="password" aria-label="Copy the password">Copy</button></div>`, draw.people(context))}
${section('orders', 'Orders worth a look', html`<p class="soft">Each of them shows one thing. They keep their numbers after every start.</p>`, draw.specialOrders(context))}
${section(
  'data',
  'Start again',
  html`<div class="choices">${scenarios.map(
    ([name, title, hint]) =>
      html`<button data-do="seed" value="${name}">${title}<small>${hint}</small></button>`,
  )}</div>${said}`,
)}
</div><div class="column">
${section('messages', 'Text messages and e-mails', draw.messages(context))}
${section(
  'push',
  'Push messages',
  html`<datalist id="choices">${draw.orderChoices(context)}</datalist><form><label>Company<select name="company">${options(store.companies())}</select></label>
<label>What happened<select name="title">${options(news)}</select></label>
<label>UUID of the order or event<input name="id" list="choices" required autocomplete="off" spellcheck="false"></label><button class="main">Send</button></form>${said}`,
  draw.pushes(context),
)}
${requests && section('requests', 'Requests', clearing('/dev/requests', 'Clear the requests'), draw.requests(await requests.latest(60)))}
${faults && section('faults', 'Waiting faults', clearing('/dev/faults', 'Remove the faults'), draw.faults(faults.waiting()))}
${section('logs', 'Log lines', draw.logLines(context))}
${section('telemetry', 'Telemetry', draw.telemetry(context))}
</div></main><script type="module">${script}</script></html>`;
  return new Response(body.text, {
    headers: { 'content-type': 'text/html; charset=utf-8', 'cache-control': 'no-store' },
  });
};

/** Sends a push message to the devices of a company, as the office does after a change. */
const sendPush = async (request: Request, { clock, journal }: ServiceContext): Promise<Response> => {
  const bytes = new Uint8Array(await request.arrayBuffer());
  const { value } = await readBody('application/json', bytes);
  const { company, title, id } = value as Record_;
  if (!news.includes(String(title)) || !id) return json({ message: 'Say what happened, and to what' }, 400);
  const key = String(title).startsWith('Order') ? 'orderUUID' : 'eventId';
  journal.add('push', {
    at: clock.now(),
    company: String(company).toLowerCase(),
    data: { title: String(title), [key]: String(id).trim() },
  });
  return json({});
};

/** The page /dev, on which a developer sees what the services did, and controls them. */
export const dev: Service = {
  name: 'dev',
  handle: (request, path, context) => {
    if (path === '/push' && request.method === 'POST') return sendPush(request, context);
    return path.replace(/\/$/, '') === '' ? page(context) : notFound();
  },
};
