/** Addresses through which tests and the /dev page steer the services. */
import { readBody } from './body.ts';
import { type Clock, type Company, type Record_, Refusal, type Store, type Value } from './contract.ts';
import { entities } from './entities.ts';
import type { Faults } from './faults.ts';
import { entityOfPath } from './model.ts';
import type { RequestList } from './requests.ts';

/** A request that is sent as the user with this e-mail address. */
export interface Act {
  as: string;
  company?: Company;
  /** "office" or "rw". */
  service: string;
  method: string;
  path: string;
  body: Record_;
}

interface Controlled {
  store: Store;
  clock: Clock;
  requests: RequestList;
  faults: Faults;
  /** Forgets everything and seeds anew. */
  reset(scenario: string, now: string | null): void;
  act(order: Act): Promise<Response>;
}

type Action = (
  controlled: Controlled,
  body: Record_,
  url: URL,
  rest: string,
) => Value | Response | Promise<Value | Response>;

const mainCompany = 'harborview';

/** The entity, the company and the fields that an address below "/records" names. */
function wantedRecords(url: URL, rest: string): [entity: string, company: Company, fields: Record_] {
  const name = entityOfPath(rest) ?? rest;
  const { company = mainCompany, ...fields } = Object.fromEntries(url.searchParams);
  const entity = entities[name];
  if (!entity) throw new Refusal(404, `There are no records named "${rest}"`);
  for (const field of Object.keys(fields)) {
    if (!entity.fields[field] && field !== 'deleted')
      throw new Refusal(400, `"${name}" has no field "${field}"`);
  }
  return [name, company.toLowerCase(), fields];
}

/** The stored records of one entity, deleted ones among them. */
const records: Action = ({ store }, _body, url, rest) => {
  const [name, company, fields] = wantedRecords(url, rest);
  const found = store.list(name, company, { deleted: [false, true], ...fields });
  return found.map(({ passwordHash, ...record }) => record);
};

/** As the office's staff do in its catalogue, which no request of the app reaches. */
const removeRecords: Action = ({ store }, _body, url, rest) => ({
  removed: store.remove(...wantedRecords(url, rest)),
});

const actions: Record<string, Action> = {
  'POST reset': ({ reset }, { scenario, now }) => {
    reset(String(scenario ?? 'standard'), now ? String(now) : null);
    return {};
  },
  'GET requests': ({ requests }, _body, { searchParams: wanted }) =>
    requests.list({ service: wanted.get('service'), path: wanted.get('path'), method: wanted.get('method') }),
  'DELETE requests': ({ requests }) => {
    requests.clear();
    return {};
  },
  'POST faults': ({ faults }, body) => {
    faults.add(body);
    return {};
  },
  'DELETE faults': ({ faults }) => {
    faults.clear();
    return {};
  },
  'GET records': records,
  'DELETE records': removeRecords,
  'POST act': ({ act }, { as, company, service = 'office', method = 'GET', path, body }) =>
    act({
      as: String(as),
      ...(company ? { company: String(company).toLowerCase() } : {}),
      service: String(service),
      method: String(method).toUpperCase(),
      path: String(path),
      body: (body ?? {}) as Record_,
    }),
};

/** Answers "/dev/reset" and its like; undefined for anything else below "/dev". */
export async function control(
  controlled: Controlled,
  request: Request,
  bytes: Uint8Array<ArrayBuffer> | null,
): Promise<Response | undefined> {
  const url = new URL(request.url);
  const [, , name = '', rest = ''] = url.pathname.split('/');
  const action = actions[`${request.method} ${name}`];
  if (!action) return undefined;
  const { value } = await readBody('application/json', bytes);
  const answer = await action(controlled, value as Record_, url, decodeURIComponent(rest));
  return answer instanceof Response ? answer : Response.json(answer);
}
