/** The report-writer service: who asks, which endpoint answers, and the envelope around every answer. */
import { createHash, randomBytes } from 'node:crypto';
import { readBody } from '../../body.ts';
import {
  type Record_,
  Refusal,
  type Service,
  type ServiceContext,
  type Store,
  type Value,
} from '../../contract.ts';
import { isRecord } from '../../office/values.ts';
import { plainParameters } from '../../query/parse.ts';
import { userOfAccess } from '../../tokens.ts';
import { decode, json } from '../answers.ts';
import { parentCompanyToken } from '../remoteConfig.ts';
import { serveFile } from './bucket.ts';
import { type Endpoints, Refused, type ReportCall } from './call.ts';
import { libraryEndpoints } from './library.ts';
import { reportEndpoints } from './reports.ts';
import { stampOf } from './stamps.ts';
import { uploadEndpoints } from './uploads.ts';

/** Endpoints of the protocol that no screen calls. */
const idle = `get-category-lines get-line-input-controls get-inspection-list-mobile
  get-current-date-inspection-list-mobile get-inspection-detail update_inspection_template send-inspection-report
  upload-files upload_media get_order_template_categories create-error-log get-inspection-list-search-wise
  update-inspection-details`.split(/\s+/);

const endpoints = new Map<string, Endpoints[string]>([
  ...Object.entries({ ...reportEndpoints, ...libraryEndpoints, ...uploadEndpoints }),
  ...idle.map((name): [string, () => Value] => [name, () => []]),
]);

const granted = (data: Value): Response => json({ success: true, data, message: '', status_code: '200' });

/** Callers look either at the status or at `success`, so both must say it. */
const refused = (status: number, message: string, more: Record_ = {}): Response =>
  json({ success: false, data: null, message, status_code: String(status), ...more }, status);

const hashOf = (token: string) => createHash('sha256').update(token).digest('hex');
const kind = 'report-writer';

/** The user of this token. Tokens never expire, and older ones stay valid. */
function ownerOf(store: Store, authorization: string | null) {
  const token = /^Bearer\s+(\S+)$/i.exec(authorization ?? '')?.[1] ?? '';
  const company = token.slice(0, token.lastIndexOf('.'));
  const found = store.find('token', company, { hash: hashOf(token), kind });
  const user = found && store.find('user', company, { intId: found.userId ?? null });
  return user && { company, user };
}

/** Gives a token of this service for one of the office service. */
function exchange({ store, clock }: ServiceContext, body: Record_): Response {
  const company = String(body.company_key ?? '').toLowerCase();
  const owner = userOfAccess(store, String(body.qav_access_token ?? ''), clock);
  if (body.parent_company_token !== parentCompanyToken) return refused(403, 'Unknown parent company');
  if (!owner || owner.company !== company) return refused(403, 'The log-in does not belong to this company');
  const token = `${company}.${randomBytes(24).toString('base64url')}`;
  store.insert('token', company, { hash: hashOf(token), kind, userId: owner.user.intId ?? null });
  return granted(token);
}

/** The path below the address that the app knows: "/V3/get_inspection_templates_data". */
const endpointPath = (path: string) => path.replace(/^\/public\/index\.php\/api\/*/, '/');

type Asked = Pick<ReportCall, 'company' | 'user' | 'body' | 'files'> & { path: string; search: string };

/** Answers a signed-in user. All changes of a request are stored together or not at all. */
export function answerReportWriter({ path, search, ...asked }: Asked, context: ServiceContext): Response {
  const [, name = '', since = ''] =
    /^\/*(.*?)\/*(\d{4}-\d\d-\d\d \d\d:\d\d:\d\d)?\/*$/s.exec(decode(path)) ?? [];
  const run = endpoints.get(name);
  // Not 404, which devices take for "this order has no report".
  if (!run) return refused(400, `There is no "${name}" here`);
  const call = {
    ...context,
    ...asked,
    since,
    query: plainParameters(search),
    now: stampOf(context.clock.now()),
  };
  try {
    return granted(context.store.transaction(() => run(call)));
  } catch (error) {
    if (error instanceof Refused) return refused(error.status, error.message, error.more);
    throw error;
  }
}

export const reportWriter: Service = {
  name: 'rw',
  describe: (path, headers, store) => {
    const owner = ownerOf(store, headers.get('authorization'));
    return {
      path: endpointPath(path),
      ...(owner && { company: owner.company, user: String(owner.user.email) }),
    };
  },
  handle: async (request, path, context) => {
    if (path.startsWith('/media/')) return serveFile(context.store, request, path.slice('/media/'.length));
    const bytes = new Uint8Array(await request.arrayBuffer());
    const sent = await readBody(request.headers.get('content-type') ?? '', bytes).catch((error: unknown) =>
      error instanceof Refusal ? error.message : 'The form is unreadable',
    );
    if (typeof sent === 'string') return refused(400, sent);
    const body = isRecord(sent.value) ? sent.value : {};
    if (/^\/get-access-token\/*$/.test(endpointPath(path))) return exchange(context, body);
    const owner = ownerOf(context.store, request.headers.get('authorization'));
    if (!owner) return refused(401, 'Please log in again');
    const search = new URL(request.url).search.slice(1);
    return answerReportWriter(
      { ...owner, path: endpointPath(path), search, body, files: sent.files },
      context,
    );
  },
};
