import type { Chance } from '../../../dev_server/src/seed/chance.ts';
import type { Services } from '../../../dev_server/src/server.ts';
import { type Call, drawFate, type PlainFate, Traffic } from '../traffic';

type Refusal = keyof typeof REFUSALS;
type Fate = PlainFate | Refusal | 'status 502 afterwards' | 'slow answer' | 'arrives late';

const refusal = (status: number) => () => Response.json({ success: false, message: 'Not now' }, { status });
const page = (status: number) => () => new Response('<h1>Welcome</h1>', { status });

/** Answers to a request that the service has not carried out. */
const REFUSALS = {
  'success false': refusal(200),
  forbidden: refusal(403),
  'status 500': refusal(500),
  "a stranger's page": page(200),
  "a stranger's 404": page(404),
  // As gateways say it.
  "a gateway's words": () => Response.json({ message: 'Welcome' }),
  "a gateway's 404": () => Response.json({ message: 'no Route matched with those values' }, { status: 404 }),
  'no envelope': () => Response.json({}),
};

const WRITES: [Fate, number][] = [
  ['answer lost', 0.07],
  ['cut before', 0.04],
  ['arrives late', 0.05],
  ['slow answer', 0.15],
  ['status 502 afterwards', 0.02],
  ['success false', 0.07],
  ['forbidden', 0.01],
  ['status 500', 0.02],
  ["a stranger's page", 0.01],
  ["a stranger's 404", 0.01],
  ["a gateway's words", 0.01],
  ["a gateway's 404", 0.03],
  ['no envelope', 0.01],
];
/** A 404 is also how the service says that the order was deleted. */
const COMPLETIONS: [Fate, number][] = [["a gateway's 404", 0.5], ...WRITES];
/** A slow answer to a pull is a copy that lacks what the phone has sent since. */
const PULLS: [Fate, number][] = [
  ...WRITES.map(([fate]): [Fate, number] => [fate, 0.015]),
  ['slow answer', 0.4],
];
const DOWNLOADS = WRITES.map(([fate]): [Fate, number] => [fate, 0.005]);

const pathOf = ({ url }: Request) => decodeURI(url).replace(/^.*?\/api\//, '');
/** The service takes a POST for most reads too. */
const isWrite = (request: Request) => /^(V\d\/)?(update|setup|upload_m|mark|add-new)/.test(pathOf(request));
const isCompletion = (request: Request) => request.url.endsWith('mark-qav-complete');
const isPull = (request: Request) => pathOf(request).includes('get_inspection_templates_data');

export interface Completion {
  phone: string;
  guid: string;
  sendsReport: boolean;
}

/** What goes wrong between the phones and the report writer's service. */
export class ReportTraffic extends Traffic<Fate> {
  /** The phones without a connection. */
  readonly offline = new Set<string>();
  /** Requests that their phones have given up, and that are still to arrive. */
  private readonly late: Call[] = [];
  private readonly slowAnswers = new WeakMap<Call, Response>();
  /** As in a browser that may not read the service's clock. */
  hidesDate = false;
  private readonly services: Services;
  private readonly onCompletion: (completion: Completion) => void;

  constructor(services: Services, onCompletion: (completion: Completion) => void) {
    super();
    this.services = services;
    this.onCompletion = onCompletion;
  }

  /** A pull counts too: an edit must survive its answer. */
  get isSaving(): boolean {
    return this.waiting.some(({ request }) => isWrite(request) || isPull(request));
  }

  async deliverLate(): Promise<void> {
    for (const call of this.late.splice(0)) this.note(call, `${(await this.carryOut(call)).status} at last`);
  }

  protected fateOf(request: Request, chance: Chance): Fate {
    if (isCompletion(request)) return drawFate(COMPLETIONS, chance);
    return drawFate(isWrite(request) ? WRITES : isPull(request) ? PULLS : DOWNLOADS, chance);
  }

  private note({ life, request }: Call, what: string): void {
    this.lines.push(`    ${life.phone}: ${pathOf(request).slice(0, 70)} ${what}`);
  }

  private async carryOut({ life, request }: Call): Promise<Response> {
    // A new request: the phone's own may have been aborted.
    const { url, method, headers } = request;
    const body = method === 'GET' ? undefined : await request.arrayBuffer();
    if (isCompletion(request)) {
      const { inspection_guid: guid, send_report } = await new Response(body).json();
      this.onCompletion({ phone: life.phone, guid, sendsReport: Boolean(send_report) });
    }
    const response = await this.services.handle(new Request(url, { method, headers, body }));
    if (this.hidesDate) response.headers.delete('date');
    return response;
  }

  protected async end(call: Call, drawn: Fate): Promise<void> {
    const { life, request, resolve, reject } = call;
    const fail = () => reject(new TypeError('fetch failed'));
    const slow = this.slowAnswers.get(call);
    const isOffline = this.offline.has(life.phone);
    if (slow) {
      this.note(call, isOffline ? 'its answer is lost' : 'its answer comes');
      return isOffline ? fail() : resolve(slow);
    }
    const fate = isOffline && drawn !== 'answer lost' ? 'cut before' : drawn;
    if (isWrite(request) || isPull(request) || fate !== 'arrives') this.note(call, fate);
    if (fate === 'arrives late') this.late.push(call);
    if (fate === 'arrives late' || fate === 'cut before') return fail();
    if (fate in REFUSALS) return resolve(REFUSALS[fate as Refusal]());

    const response = await this.carryOut(call);
    if (fate === 'answer lost') return fail();
    if (fate !== 'slow answer')
      return resolve(fate === 'status 502 afterwards' ? Response.json({}, { status: 502 }) : response);
    this.slowAnswers.set(call, response);
    this.waiting.push(call);
  }
}
