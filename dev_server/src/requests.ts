/** The requests since the last reset, for tests and for the page /dev. */
import { readBody } from './body.ts';
import type { Record_, Value } from './contract.ts';
import { decode } from './query/parse.ts';

const kept = 20_000;
const longestBody = 20_000_000;
const bytesKept = 10 * longestBody;
const hidden = '(hidden)';
/** So frequent that they would push all other requests off the page /dev. */
const chatter = new Set(['ping', 'telemetry', 'logs', 'tiles']);
const secretHeaders = new Set(['authorization', 'cookie', 'x-api-key']);
const secretFields = /^(password|(\w+_)?token|code|code_verifier)$/i;

export interface Received {
  at: string;
  service: string;
  company: string | null;
  user: string | null;
  method: string;
  path: string;
  search: string;
  headers: Headers;
  /** The body, or only its length when it is too long to keep. */
  body: Uint8Array<ArrayBuffer> | number;
  /** 0 until the request is answered, and also after the connection was cut. */
  status: number;
}

function withoutSecrets(value: Value): Value {
  if (Array.isArray(value)) return value.map(withoutSecrets);
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, inner]) => [
      name,
      secretFields.test(name) ? hidden : withoutSecrets(inner),
    ]),
  );
}

async function bodyOf({ headers, body }: Received): Promise<Value> {
  if (typeof body === 'number') return `(${body} bytes)`;
  if (!body.length) return null;
  try {
    const { value, files } = await readBody(headers.get('content-type') ?? '', body);
    const uploads = Object.entries(files).map(([field, { name, type, content }]) => [
      field,
      { name, type, size: content.length },
    ]);
    const shown = withoutSecrets(value);
    return uploads.length ? { ...(shown as Record_), ...Object.fromEntries(uploads) } : shown;
  } catch {
    return '(unreadable)';
  }
}

const queryOf = (search: string): string =>
  search
    .split('&')
    .map((option) =>
      secretFields.test(option.split('=')[0] ?? '') ? `${option.split('=')[0]}=${hidden}` : decode(option),
    )
    .join('&');

async function entryOf(received: Received): Promise<Record_> {
  const { at, service, company, user, method, path, search, headers, status } = received;
  return {
    at,
    service,
    company,
    user,
    method,
    path: decode(path),
    query: queryOf(search),
    headers: Object.fromEntries(
      [...headers.entries()].map(([name, value]) => [name, secretHeaders.has(name) ? hidden : value]),
    ),
    body: await bodyOf(received),
    status,
  };
}

const sizeOf = ({ body }: Received) => (typeof body === 'number' ? 0 : body.length);

export class RequestList {
  #received: Received[] = [];
  #bytes = 0;

  add(request: Omit<Received, 'body'>, bytes: Uint8Array<ArrayBuffer> | null): Received {
    const length = bytes?.length ?? 0;
    const body = length > longestBody ? length : (bytes ?? new Uint8Array());
    const received = { ...request, body };
    this.#received.push(received);
    this.#bytes += sizeOf(received);
    while (this.#received.length > kept || this.#bytes > bytesKept) {
      const oldest = this.#received.shift();
      this.#bytes -= oldest ? sizeOf(oldest) : 0;
    }
    return received;
  }

  /** The newest ones last; `path` matches by its beginning. */
  list(wanted: {
    service?: string | null;
    path?: string | null;
    method?: string | null;
  }): Promise<Record_[]> {
    const found = this.#received.filter(
      ({ service, path, method }) =>
        (!wanted.service || service === wanted.service) &&
        (!wanted.method || method === wanted.method.toUpperCase()) &&
        (!wanted.path || decode(path).startsWith(wanted.path)),
    );
    return Promise.all(found.map(entryOf));
  }

  /** For the page /dev: the newest ones last, without their bodies, which may weigh megabytes. */
  latest(count: number): Promise<Record_[]> {
    const found = this.#received.filter(({ service }) => !chatter.has(service)).slice(-count);
    return Promise.all(found.map((one) => entryOf({ ...one, body: sizeOf(one) })));
  }

  clear(): void {
    this.#received = [];
    this.#bytes = 0;
  }
}
