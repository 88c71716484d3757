import type { Chance } from '../../dev_server/src/seed/chance.ts';
import type { Services } from '../../dev_server/src/server.ts';
import { type Call, drawFate, type Life, Traffic } from './traffic';

export interface Sent {
  life: Pick<Life, 'phone' | 'isOver'>;
  method: string;
  /** Below the company's address. */
  path: string;
  body: unknown;
}

/** How a request has ended. */
export interface Result {
  /** The office's own answer, whether or not it arrives. */
  answer?: unknown;
  /** Whether the office has taken what was sent. */
  isStored: boolean;
  /** Whether the phone knows for certain what has become of it. */
  isHeard: boolean;
}

/** Is told of each request to the office before it arrives; what it gives, of the result. */
export type Watch = (sent: Sent) => (result: Result) => void;

const FATES = [
  'arrives',
  'answer lost',
  'cut before',
  'status 500',
  'status 502 afterwards',
  'refused',
  'forbidden',
  'no count',
  "a gateway's 200",
  "a gateway's 404",
] as const;
type Fate = (typeof FATES)[number];

/** How often a request ends in each way but the first; a sync reads some forty pages and counts. */
const SHARES = {
  write: [0.13, 0.08, 0.05, 0.03, 0.04, 0.06, 0, 0.03, 0.03],
  read: [0.003, 0.006, 0.004],
  count: [0.003, 0.006, 0.004, 0, 0, 0, 0.01],
};

const isWrite = ({ method, url }: Request) =>
  method !== 'GET' || /\/(edit-calender-recurring-event|add-note)\?/.test(url);

const page = (status: number) => () => new Response('<h1>Welcome</h1>', { status });
const json = (status: number, body: object) => () => Response.json(body, { status });
const GATEWAY: Partial<Record<Fate, () => Response>> = {
  "a gateway's 200": json(200, { message: 'Welcome' }),
  "a gateway's 404": json(404, { message: 'no Route matched with those values' }),
};
/** What others answer in the place of the office: web pages, and gateways in JSON. */
export const OUTAGES = [page(404), page(503), page(200), ...Object.values(GATEWAY), json(200, {})];

const REFUSAL = { message: 'Failed to store record.', errors: ['The date is taken'] };

/** What goes wrong between the phones and the office. */
export class OfficeTraffic extends Traffic<Fate> {
  /** How many further requests a proxy or gateway answers in place of the office, and with what. */
  outage = { left: 0, answer: page(404) };
  /** What becomes of the next order that a phone saves. With 'answer lost' the office has stored it. */
  nextSave?: 'refused' | 'status 500' | 'answer lost';
  /** Orders that the office will never take, and how it says so. */
  private readonly refused = new Map<string, Fate>();
  private readonly services: Services;
  private readonly watch: Watch;

  constructor(services: Services, watch: Watch) {
    super();
    this.services = services;
    this.watch = watch;
  }

  /** Whether a change is on its way to the office. */
  get isSaving(): boolean {
    return this.waiting.some(({ request }) => isWrite(request) && request.url.includes('/office/'));
  }

  /** Whether this phone's edit of the order is on its way. */
  isSending(phone: string, id: string): boolean {
    return this.waiting.some(
      ({ life, request }) => life.phone === phone && isWrite(request) && request.url.includes(`/order/${id}`),
    );
  }

  protected fateOf(request: Request, chance: Chance): Fate {
    const read = request.url.includes('/count') ? 'count' : 'read';
    const shares = SHARES[isWrite(request) ? 'write' : read];
    return drawFate(
      shares.map((share, index) => [FATES[index + 1] ?? 'arrives', share] as const),
      chance,
    );
  }

  /**
   * An answer in place of that of the office: of a proxy or gateway, or a refusal. `undefined` when the office itself
   * is to answer.
   */
  private intercept(
    path: string,
    body: Record<string, unknown> | undefined,
    fate: Fate,
  ): Response | undefined {
    const order = /^\/order\/?/.test(path) && String(body?.orderUUID ?? '');
    // an order that was forbidden stays so, and so does a third of the refused ones
    if (order && (fate === 'forbidden' || (fate === 'refused' && /^[0-4]/.test(order))))
      this.refused.set(order, fate);
    const refusal = (order && this.refused.get(order)) || fate;
    if (refusal === 'refused') return Response.json(REFUSAL);
    if (refusal === 'forbidden') return Response.json({ message: 'Forbidden' }, { status: 403 });
    if (fate === 'no count') return Response.json({ error: 'Try again later' });
    if (fate === 'status 500') return Response.json({ message: 'Out of order' }, { status: 500 });
    if (GATEWAY[fate]) return GATEWAY[fate]();
    if (!this.isDisturbed || this.outage.left === 0) return undefined;
    this.outage.left -= 1;
    return this.outage.answer();
  }

  /** The fate of an order's save that is planned. */
  private planned(isSaved: boolean): Fate | undefined {
    if (!this.isDisturbed || !this.nextSave || isSaved !== (this.nextSave === 'answer lost'))
      return undefined;
    const fate = this.nextSave;
    this.nextSave = undefined;
    return fate;
  }

  protected async end({ life, request, resolve, reject }: Call, drawn: Fate): Promise<void> {
    const text = request.method === 'GET' ? '' : await request.clone().text();
    const path = decodeURI(request.url).replace(/^.*?\/api(?=\/)/, '');
    const isOffice = request.url.includes('/office/');
    const body = isOffice && text ? JSON.parse(text) : undefined;
    const tell = isOffice ? this.watch({ life, method: request.method, path, body }) : undefined;
    const isSave = isOffice && request.method !== 'GET' && /^\/order(\/|$)/.test(path);
    let fate = (isSave && this.planned(false)) || drawn;
    if (fate === 'cut before') {
      this.lines.push(`    ${life.phone}: ${request.method} ${path.slice(0, 90)} ${fate}`);
      tell?.({ isStored: false, isHeard: false });
      return reject(new TypeError('fetch failed'));
    }
    const other = this.intercept(path, body, fate);
    const response = other ?? (await this.services.handle(request));
    const { status } = response;
    const said =
      tell &&
      (await response
        .clone()
        .json()
        .catch(() => ({})));
    const isRefused = Boolean(said?.errors) || status === 403;
    const isStored = !other && status === 200 && !isRefused;
    if (isSave && isStored) fate = this.planned(true) ?? fate;
    if (isWrite(request) || fate !== 'arrives' || status !== 200 || other)
      this.lines.push(
        `    ${life.phone}: ${request.method} ${path.slice(0, 90)} ${status}${other ? ' by another' : ''} ${fate}`,
      );
    const arrives = fate !== 'answer lost' && fate !== 'status 502 afterwards';
    tell?.({ answer: isStored ? said : undefined, isStored, isHeard: arrives && (isStored || isRefused) });
    if (fate === 'answer lost') return reject(new TypeError('fetch failed'));
    resolve(fate === 'status 502 afterwards' ? Response.json({}, { status: 502 }) : response);
  }
}
