import { createHash, randomBytes } from 'node:crypto';
import { readBody } from '../body.ts';
import type { Company, Record_, Service, ServiceContext, Value } from '../contract.ts';
import { userOfAccess } from '../tokens.ts';
import { json } from './answers.ts';
import { parentCompanyToken } from './remoteConfig.ts';

const granted = (data: Value, message = ''): Response =>
  json({ success: true, data, message, status_code: '200' });

/** Callers look either at the status or at `success`, so both must say it. */
const refused = (status: number, message: string): Response =>
  json({ success: false, data: null, message, status_code: String(status) }, status);

const hashOf = (token: string) => createHash('sha256').update(token).digest('hex');
const kind = 'report-writer';

/** Whose token this is; it never ends, and older ones stay valid. */
const companyOf = ({ store }: ServiceContext, authorization: string | null): Company | undefined => {
  const token = /^Bearer\s+(\S+)$/i.exec(authorization ?? '')?.[1] ?? '';
  const company = token.slice(0, token.lastIndexOf('.'));
  return store.find('token', company, { hash: hashOf(token), kind }) && company;
};

/** Gives a token of this service for one of the office service. */
const exchange = ({ store, clock }: ServiceContext, body: Record_): Response => {
  const company = String(body.company_key ?? '').toLowerCase();
  const owner = userOfAccess(store, String(body.qav_access_token ?? ''), clock);
  if (body.parent_company_token !== parentCompanyToken) return refused(403, 'Unknown parent company');
  if (!owner || owner.company !== company) return refused(403, 'The log-in does not belong to this company');
  const token = `${company}.${randomBytes(24).toString('base64url')}`;
  store.insert('token', company, { hash: hashOf(token), kind, userId: owner.user.intId ?? null });
  return granted(token);
};

type Run = (body: Record_, company: Company, context: ServiceContext) => Response;

const endpoints: Record<string, Run> = {
  /** No reports are kept here so far, so no order has one. */
  'check-inspections-exist': ({ guids }) =>
    granted((Array.isArray(guids) ? guids : []).map((guid) => ({ guid, isRWDataPresent: false }))),
};

export const reportWriter: Service = {
  name: 'rw',
  handle: async (request, path, context) => {
    const name = /^\/public\/index\.php\/api\/+(.*?)\/*$/.exec(path)?.[1] ?? '';
    const bytes = new Uint8Array(await request.arrayBuffer());
    const { value } = await readBody(request.headers.get('content-type') ?? '', bytes);
    const body = value as Record_;
    if (name === 'get-access-token') return exchange(context, body);
    const company = companyOf(context, request.headers.get('authorization'));
    if (!company) return refused(401, 'Please log in again');
    return endpoints[name]?.(body, company, context) ?? refused(404, `There is no "${name}" here`);
  },
};
