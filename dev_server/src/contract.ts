/** What the parts of the local services share: records, the store that keeps them, requests and endpoints. */

export type Value = string | number | boolean | null | Value[] | { [key: string]: Value };

/** One stored record, keyed by field name. References hold the partner's integer id or UUID, as the model says. */
export type Record_ = { [field: string]: Value };

/** The company key that a record belongs to, in lower case. */
export type Company = string;

/**
 * The database of every company. `entities.ts` lists the entities and their fields; they are named after their
 * singular path: "order", "order-fee", "timeclock". A field name that an entity lacks is an error.
 */
export interface Store {
  /** The keys of all companies. */
  companies(): Company[];
  /** The first record whose fields equal those given. Deleted records are left out unless `deleted` is named. */
  find(entity: string, company: Company, where: Record_): Record_ | undefined;
  /** All such records by ascending integer id. A list as a value means "one of these". */
  list(entity: string, company: Company, where?: Record_): Record_[];
  /**
   * Fills in a missing UUID, a missing integer id (one above the highest ever given) and the fields' defaults.
   * Worked-out fields (`sql` in `entities.ts`) are passed over, here and in `update`.
   */
  insert(entity: string, company: Company, values: Record_): Record_;
  /** The same for many, for seeds: identities must be given, defaults are filled in. */
  insertMany(entity: string, company: Company, rows: Record_[]): void;
  /** Changes the named fields of the record with this main key (`id`). */
  update(entity: string, company: Company, id: string | number, values: Record_): Record_ | undefined;
  /** Marks records deleted. They stay visible to `/dev/records`. */
  remove(entity: string, company: Company, where: Record_): number;
  /**
   * Rows of an SQL statement, for searches and sums: `SELECT … FROM "order" o WHERE o.company = ? AND o.deleted = 0`.
   * Tables and columns are named like entities and fields; flags are 0 or 1. Values are always bound.
   */
  rows(sql: string, ...values: (string | number | null)[]): Record_[];
  /** Keeps a file under a path such as "photos/1012.png"; one already there is replaced. */
  writeFile(company: Company, path: string, file: Upload): void;
  readFile(company: Company, path: string): Upload | undefined;
  /** Forgets everything. */
  clear(): void;
  /** Runs `work` in one transaction. */
  transaction<T>(work: () => T): T;
}

/** The clock of the services: local wall-clock time as "YYYY-MM-DD HH:mm:ss". */
export interface Clock {
  now(): string;
  /** Sets the time, from which the clock then runs on. */
  set(moment: string | null): void;
}

/** An uploaded file of a multipart request. */
export interface Upload {
  name: string;
  type: string;
  content: Uint8Array;
}

/** One request to the office service, already signed in. */
export interface Call {
  store: Store;
  clock: Clock;
  company: Company;
  /** The record of the signed-in user. */
  user: Record_;
  /** The server's public address, without a slash at its end. */
  base: string;
  method: string;
  /** Values of the {placeholders} of the endpoint's path. */
  params: Record<string, string>;
  /** Plain parameters of the query, percent-decoded; "x[]" gives a list under "x". */
  query: Record<string, string | string[]>;
  /** The query as it came over the wire, for `answer`. */
  rawQuery: string;
  /** The JSON body, or the text fields of a form. */
  body: Record_;
  files: Record<string, Upload>;
  /** Tells the company's other devices. */
  push(data: Record<string, string>): void;
  /** A text message or an e-mail that a real service would send; shown on /dev. */
  send(message: { kind: 'sms' | 'email'; to: string; subject?: string; text: string }): void;
  /**
   * The stored record as a read answers it, null when it is gone. The query may hold `$select` and `$expand`:
   * "$select=*,inspector1Id&$expand=state".
   */
  answer(entity: string, id: string | number, query?: string): Value;
}

/** Path below "/{companyKey}/api", singular, with {placeholders}. What `run` gives back is the body of a 200. */
export interface Endpoint {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE';
  path: string;
  run(call: Call): Value | Promise<Value>;
}

/** Ends a request with another status than 200. */
export class Refusal extends Error {
  readonly status: number;
  readonly body: Value;

  constructor(status: number, message: string) {
    super(message);
    this.status = status;
    this.body = { message };
  }
}

/** One service beside the office service: everything below its address. */
export interface Service {
  /** First segment of the path: "remote-config", "auth", "geo". */
  name: string;
  /**
   * The path, company and user that the request list and the faults show, for a service that knows more than the path
   * says.
   */
  describe?(path: string, headers: Headers, store: Store): { path: string; company?: Company; user?: string };
  handle(request: Request, path: string, context: ServiceContext): Response | Promise<Response>;
}

export interface ServiceContext {
  store: Store;
  clock: Clock;
  base: string;
  /** Messages, log lines and telemetry, newest last; shown on /dev. */
  journal: Journal;
}

export interface Journal {
  add(kind: 'sms' | 'email' | 'log' | 'telemetry' | 'push', entry: Record_): void;
  list(kind: 'sms' | 'email' | 'log' | 'telemetry' | 'push'): Record_[];
  clear(): void;
  /** Called for each entry as it is added; ends with the function it gives back. */
  subscribe(kind: 'push', listener: (entry: Record_) => void): () => void;
}
