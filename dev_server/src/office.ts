/** The office service: who asks, which company, and whether an endpoint or a plain read answers. */
import { readOne } from './answer.ts';
import {
  type Call,
  type Clock,
  type Company,
  type Endpoint,
  type Journal,
  type Record_,
  Refusal,
  type Store,
  type Upload,
  type Value,
} from './contract.ts';
import { countPages, type ListRequest, readList } from './lists.ts';
import { entityOfPath, singular } from './model.ts';
import { decode, parseQuery, plainParameters } from './query/parse.ts';
import type { Sql } from './query/toSql.ts';
import { userOfAccess } from './tokens.ts';

interface OfficeContext {
  store: Store;
  clock: Clock;
  base: string;
  journal: Journal;
  /** Records on one page of a list. */
  pageSize: number;
}

/** An authorised request below "/{companyKey}/api". */
interface OfficeRequest {
  method: string;
  /** Begins with a slash, undecoded. */
  path: string;
  /** Without its question mark, undecoded. */
  search: string;
  company: Company;
  user: Record_;
  body: Record_;
  files: Record<string, Upload>;
}

/** Lists below a record: their entity and the condition on its row `t0`. */
const listsBelow: Record<string, { entity: string; within: (id: string) => Sql }> = {
  'order/event': {
    entity: 'event',
    within: (id) => {
      const number = '(SELECT o."orderId" FROM "order" o WHERE o.company = ?1 AND o.id = ?)';
      return { sql: `(t0."orderId" = ${number} OR t0."radonOrderId" = ${number})`, values: [id, id] };
    },
  },
  'user/order': {
    entity: 'order',
    within: (id) => ({
      sql: `(SELECT u."intId" FROM user u WHERE u.company = ?1 AND u.id = ?) IN (${Array.from({ length: 10 }, (_, index) => `t0.inspector${index + 1}`).join(', ')})`,
      values: [id],
    }),
  },
};

const notFound = (): never => {
  throw new Refusal(404, 'Not found');
};

/** The user behind a bearer token, when it belongs to this company. */
export function signedIn(
  { store, clock }: OfficeContext,
  company: Company,
  authorization: string | null,
): Record_ {
  if (!store.companies().includes(company)) throw new Refusal(404, 'There is no such company');
  const token = /^Bearer\s+(\S+)$/i.exec(authorization ?? '')?.[1] ?? '';
  const owner = userOfAccess(store, token, clock);
  if (owner?.company !== company) throw new Refusal(401, 'Please log in again');
  return owner.user;
}

/** The endpoint for a path, and the values of its placeholders. Singular and plural paths are the same. */
function matchEndpoint(endpoints: Endpoint[], method: string, path: string) {
  const parts = path.split('/').filter(Boolean);
  const matches = endpoints.flatMap((endpoint) => {
    const pattern = endpoint.path.split('/').filter(Boolean);
    if (endpoint.method !== method || pattern.length !== parts.length) return [];
    const params: Record<string, string> = {};
    for (const [at, wanted] of pattern.entries()) {
      const part = decode(parts[at] ?? '');
      const placeholder = /^\{(.+)\}$/.exec(wanted)?.[1];
      if (placeholder) params[placeholder] = part;
      else if (singular(wanted) !== singular(part)) return [];
    }
    return [{ endpoint, params }];
  });
  // A path that is spelled out wins over one with placeholders.
  return matches.sort((one, other) => Object.keys(one.params).length - Object.keys(other.params).length)[0];
}

/** Lists, counts and single records, all from the model. */
function readResource(request: OfficeRequest, { store, pageSize }: OfficeContext): Value {
  const { company, user } = request;
  const [first = '', ...rest] = request.path.split('/').filter(Boolean).map(decode);
  const query = parseQuery(request.search);
  if (first === 'me') return readOne(store, company, 'user', String(user.id), query) ?? notFound();

  const counts = rest.at(-1) === 'count';
  const [id, below, ...more] = counts ? rest.slice(0, -1) : rest;
  const inner = below === undefined ? undefined : listsBelow[`${singular(first)}/${singular(below)}`];
  const entity = inner?.entity ?? entityOfPath(first);
  if (!entity || more.length || (below && !inner)) return notFound();
  if (id !== undefined && !inner) {
    if (counts) return notFound();
    const record = readOne(store, company, entity, id, query);
    return record ?? (entity === 'order' ? [] : notFound());
  }
  const list: ListRequest = {
    store,
    company,
    entity,
    query,
    within: id === undefined ? undefined : inner?.within(id.toLowerCase()),
  };
  return counts ? countPages(list, pageSize) : readList(list);
}

/** The body of a 200, or a `Refusal`. */
export async function answerOffice(
  endpoints: Endpoint[],
  request: OfficeRequest,
  context: OfficeContext,
): Promise<Value> {
  const found = matchEndpoint(endpoints, request.method, request.path);
  if (!found) return request.method === 'GET' ? readResource(request, context) : notFound();

  const { store, clock, base, journal } = context;
  const { company, user, method, body, files, search } = request;
  const call: Call = {
    store,
    clock,
    base,
    company,
    user,
    method,
    body,
    files,
    params: found.params,
    query: plainParameters(search),
    rawQuery: search,
    push: (data) => journal.add('push', { at: clock.now(), company, data }),
    send: ({ kind, ...message }) => journal.add(kind, { at: clock.now(), company, ...message }),
    answer: (entity, id, query = '') => readOne(store, company, entity, id, parseQuery(query)) ?? null,
  };
  return found.endpoint.run(call);
}
