/** What the services were asked since the last reset, for tests and for curious people. */
import { readBody } from './body.ts';
import type { Record_, Value } from './contract.ts';
import { decode } from './query/parse.ts';

const kept = 20_000;
const longestBody = 1_000_000;
const hidden = '(hidden)';
const secretHeaders = new Set(['authorization', 'cookie', 'x-api-key']);
const secretFields = /^(password|token|access_token|refresh_token|id_token|code|code_verifier)$/i;

export interface Received {
  at: string;
  service: string;
  company: string | null;
  user: string | null;
  method: string;
  path: string;
  search: string;
  headers: Headers;
  bytes: Uint8Array<ArrayBuffer> | null;
  /** 0 until it was answered, and for ever when the connection was cut before. */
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

async function bodyOf({ headers, bytes }: Received): Promise<Value> {
  if (!bytes?.length) return null;
  if (bytes.length > longestBody) return `(${bytes.length} bytes)`;
  try {
    const { value, files } = await readBody(headers.get('content-type') ?? '', bytes);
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

export class RequestList {
  #received: Received[] = [];

  add(received: Received): void {
    this.#received.push(received);
    if (this.#received.length > kept) this.#received = this.#received.slice(-kept / 2);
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

  clear(): void {
    this.#received = [];
  }
}
