import { getApiBaseUrl, getWithAccessToken } from '@/foundation/office/apiClient';
import { getAuthDomain, initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import { setData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { createClock } from '../../dev_server/src/clock.ts';
import { createServices, type Services, type ServicesOptions } from '../../dev_server/src/server.ts';
import type { Report } from '../../report_writer/document/types';

interface Options extends Pick<ServicesOptions, 'scenario' | 'pageSize'> {
  /** The moment to which the seeded data is relative; now when absent. */
  now?: string;
}

export interface TestServices extends Services {
  /** A control address: `control('POST', '/faults', {match, fault})`. */
  control<T>(method: string, path: string, body?: object): Promise<T>;
  /** The requests since the start or the last `control('DELETE', '/requests')`, as "GET /order?…". */
  requests(service?: 'office' | 'rw'): Promise<string[]>;
  /** The report that the report-writer service holds for an order, without the company's settings. */
  report(guid: string): Promise<Report | undefined>;
  /** A colleague's POST to the report-writer service. Gives the answer's `data`, and rejects on a refusal. */
  actOnReports<T>(path: string, body: object, as?: string): Promise<T>;
  /** Lets the requests go out again and empties the key-value store. */
  close(): Promise<void>;
}

const ORIGIN = 'http://localhost';

// In place for good: a spy on `fetch` is undone only before the next test, when the services may be gone.
const realFetch = globalThis.fetch;
let answering: typeof fetch | undefined;
globalThis.fetch = (input: RequestInfo | URL, init?: RequestInit) => (answering ?? realFetch)(input, init);

/** The local services in this process: until `close`, the app's requests go to them, without a socket. */
export async function startServices({ now, ...options }: Options = {}): Promise<TestServices> {
  const services = createServices({ clock: createClock(now ?? null), ...options });

  answering = async (input, init) => {
    // addresses below the app's own origin come without one
    const request = new Request(input instanceof Request ? input : new URL(input, ORIGIN), init);
    const { signal } = request;
    signal.throwIfAborted();
    const aborted = new Promise<never>((_, reject) => {
      signal.addEventListener('abort', () => reject(signal.reason), { once: true });
    });
    return Promise.race([services.handle(request), aborted]);
  };

  const control = async (method: string, path: string, body?: object) =>
    (await fetch(`/dev${path}`, { method, body: body && JSON.stringify(body) })).json();

  await initializeFirebaseConfig();
  return {
    ...services,
    control,
    async requests(service) {
      const list: { method: string; path: string; query: string }[] = await control(
        'GET',
        `/requests?service=${service ?? ''}`,
      );
      return list.map(({ method, path, query }) => `${method} ${path}${query && `?${query}`}`);
    },
    report: async (guid) => (await control('GET', `/records/report?guid=${guid}`))[0]?.document,
    async actOnReports(path, body, as = 'ben@example.com') {
      const answer = await control('POST', '/act', { as, service: 'rw', method: 'POST', path, body });
      if (!answer.success) throw new Error(`${path}: ${answer.message}`);
      return answer.data;
    },
    async close() {
      answering = undefined;
      await keyValue.clear();
    },
  };
}

/** Leaves the device as a log-in leaves it. */
export async function signIn(email = 'owner@example.com', companyKey = 'harborview'): Promise<void> {
  const answer = await fetch(`${getAuthDomain()}/authorize`, {
    method: 'POST',
    body: new URLSearchParams({ ck: companyKey, username: email, password: 'password' }),
  });
  const tokens = await answer.json();
  if (!answer.ok) throw new Error(`${email} cannot log in: ${tokens.message}`);
  setData(keys.COMPANY_KEY, companyKey);
  setData(keys.USER_NAME, email);
  setData(keys.QAV_API_ACCESS_TOKEN_KEY, tokens.access_token);
  setData(keys.QAV_API_REFRESH_TOKEN_KEY, tokens.refresh_token);

  const url = `${getApiBaseUrl(companyKey)}/me/first?$expand=office($select=name,id)`;
  const user = await (await getWithAccessToken(url)).json();
  setData(keys.USER_ID, user.id);
  setData(keys.USER_ID_INT, String(user.intId));
  setData(keys.USER_IS_INSPECTOR, String(user.isInspector));
  setData(keys.OFFICE_ID, user.office.id);
}
