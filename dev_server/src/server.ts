/** Every outside service as one function from a request to its answer. */
import { AsyncLocalStorage } from 'node:async_hooks';
import { createApp } from './app.ts';
import { readBody } from './body.ts';
import { createClock } from './clock.ts';
import { type Clock, type Record_, Refusal, type ServiceContext, type Store } from './contract.ts';
import { type Act, control } from './control.ts';
import { ConnectionCut, Faults } from './faults.ts';
import { createJournal } from './journal.ts';
import { officeEndpoints } from './office/index.ts';
import { answerOffice, signedIn } from './office.ts';
import { decode } from './query/parse.ts';
import { type Received, RequestList } from './requests.ts';
import { type Scenario, scenarios, seed } from './seed/index.ts';
import { services } from './services/index.ts';
import { answerReportWriter } from './services/reportWriter/index.ts';
import { openStore } from './store.ts';

export interface ServicesOptions {
  /** File that keeps the records; in memory when absent. */
  data?: string;
  clock?: Clock;
  /** What an empty database is filled with. */
  scenario?: Scenario;
  /** Public address without a slash at its end; when absent, the one under which each request came. */
  base?: string;
  /** Records on one page of an office list. */
  pageSize?: number;
  /** Folder of a built web app, served at "/". */
  app?: string;
}

export interface Services {
  /** Rejects with `ConnectionCut` where a real connection would end without an answer. */
  handle(request: Request, from?: { ownComputer: boolean }): Promise<Response>;
  store: Store;
  clock: Clock;
}

type Bytes = Uint8Array<ArrayBuffer> | null;

const json = (status: number, message: string) => Response.json({ message }, { status });

/** Web pages of every origin may use the services: the app runs in browsers, too. */
function openToBrowsers(request: Request, response: Response): Response {
  response.headers.set('access-control-allow-origin', '*');
  response.headers.set('access-control-expose-headers', '*');
  if (request.method !== 'OPTIONS') return response;
  const { headers } = response;
  headers.set('access-control-allow-methods', 'GET, POST, PUT, PATCH, DELETE');
  headers.set('access-control-allow-headers', request.headers.get('access-control-request-headers') ?? '*');
  headers.set('access-control-max-age', '7200');
  return response;
}

export function createServices(options: ServicesOptions = {}): Services {
  const addresses = new AsyncLocalStorage<string>();
  const store = openStore(options.data, { base: () => addresses.getStore() ?? options.base ?? '' });
  const clock = options.clock ?? createClock();
  const journal = createJournal();
  const requests = new RequestList();
  const faults = new Faults();
  const app = options.app ? createApp(options.app) : undefined;
  const contextFor = (base: string): ServiceContext & { pageSize: number } => ({
    store,
    clock,
    base,
    journal,
    pageSize: options.pageSize ?? 100,
  });
  const fill = (scenario: Scenario) => {
    seed(store, scenario, clock.now());
    // Without these figures the planner reads whole tables where an index would do.
    store.rows('ANALYZE');
  };
  if (!store.companies().length) fill(options.scenario ?? 'standard');

  const reset = (scenario: string, now: string | null) => {
    const wanted = scenarios.find((name) => name === scenario);
    if (!wanted) throw new Refusal(400, `A scenario is one of ${scenarios.join(', ')}`);
    clock.set(now);
    fill(wanted);
    for (const state of [journal, requests, faults]) state.clear();
  };

  const act = async ({ as, company, service, method, path, body }: Act) => {
    const candidates = company ? [company] : store.companies();
    const email = as.toLowerCase();
    const companyKey = candidates.find((key) => store.find('user', key, { email }));
    const user = companyKey && store.find('user', companyKey, { email });
    if (!companyKey || !user) throw new Refusal(404, 'Nobody has this e-mail address');
    const [pathname = '', search = ''] = path.split(/\?(.*)/s);
    const asked = {
      method,
      path: pathname,
      search,
      company: companyKey,
      user,
      body,
      files: {},
    };
    const context = contextFor(addresses.getStore() ?? '');
    if (service === 'rw') return answerReportWriter(asked, context);
    return Response.json(await answerOffice(officeEndpoints, asked, context));
  };

  /** The office service. Adds the signed-in user to the list of requests. */
  const office = async (received: Received, bytes: Bytes, context: ReturnType<typeof contextFor>) => {
    const company = received.company ?? '';
    const { method, path, search, headers } = received;
    const authorization = headers.get('authorization');
    const user = signedIn(context, company, authorization);
    received.user = String(user.email);
    const { value, files } = await readBody(headers.get('content-type') ?? '', bytes);
    const asked = {
      method,
      path,
      search,
      company,
      user,
      body: value as Record_,
      files,
    };
    return Response.json(await answerOffice(officeEndpoints, asked, context));
  };

  /** The service for this address, and the path that is passed to it. */
  const route = (url: URL) => {
    const [, name = '', company = '', api] = url.pathname.split('/');
    if (name === 'office' && api === 'api') {
      const path = url.pathname.split('/').slice(4).join('/');
      return {
        name,
        company: decode(company).toLowerCase(),
        path: `/${path}`.replace(/(?<=.)\/+$/, ''),
      };
    }
    const service = services.find((each) => each.name === name);
    return service && { name, company: null, path: url.pathname.slice(name.length + 1), service };
  };

  const answer = async (request: Request, ownComputer: boolean, base: string): Promise<Response> => {
    const url = new URL(request.url);
    const bytes: Bytes = /^(GET|HEAD)$/.test(request.method)
      ? null
      : new Uint8Array(await request.arrayBuffer());
    const context = contextFor(base);
    const { method, headers, signal } = request;
    const copy = () =>
      new Request(request.url, { method, headers, body: bytes?.length ? bytes : null, signal });

    const target = route(url);
    if (/^\/dev(\/|$)/.test(url.pathname)) {
      if (!ownComputer) return json(403, 'Only for the computer on which the services run');
      const controlled = { store, clock, requests, faults, reset, act };
      const done = await control(controlled, request, bytes);
      const watched = { ...context, requests, faults };
      return done ?? target?.service?.handle(copy(), target.path, watched) ?? json(404, 'Not found');
    }
    if (!target) return app && /^(GET|HEAD)$/.test(method) ? app(request) : json(404, 'Not found');

    const { name: service, company } = target;
    const path = target.path || `/${service}`;
    const at = clock.now();
    const search = url.search.slice(1);
    const asked = { at, service, company, user: null, method, path, search, headers, status: 0 };
    const received = requests.add({ ...asked, ...target.service?.describe?.(path, headers, store) }, bytes);
    const response = await faults.around(received, () =>
      answered(`${method} ${service}${path}`, async () =>
        target.service
          ? target.service.handle(copy(), target.path, context)
          : office(received, bytes, context),
      ),
    );
    received.status = response.status;
    return response;
  };

  return {
    store,
    clock,
    async handle(request, { ownComputer } = { ownComputer: true }) {
      if (request.method === 'OPTIONS') return openToBrowsers(request, new Response(null, { status: 204 }));
      const base = options.base ?? new URL(request.url).origin;
      const response = await addresses.run(base, () =>
        answered(`${request.method} ${new URL(request.url).pathname}`, () =>
          answer(request, ownComputer, base),
        ),
      );
      response.headers.set('date', new Date(clock.now().replace(' ', 'T')).toUTCString());
      return openToBrowsers(request, response);
    },
  };
}

/** Turns refusals and failures into answers; only a cut connection goes on. */
async function answered(operation: string, work: () => Promise<Response>): Promise<Response> {
  try {
    return await work();
  } catch (error) {
    if (error instanceof ConnectionCut) throw error;
    if (error instanceof Refusal) return Response.json(error.body, { status: error.status });
    console.error(`${operation} failed`, error);
    return json(500, 'The local services failed, see their output');
  }
}
