// Expo's own `fetch`, whose `Response` extends the native one. All of an answer comes at once: the app reads no streams.
import { define, ownBytes, SharedObject } from './expo';
import { send } from './network';
import { node } from './outside';

type Answer = Awaited<ReturnType<typeof send>>;

class NativeResponse extends SharedObject {
  declare received?: Answer;
  /**
   * Set by each way of reading the body, and not reset. Reading a second time still works here,
   * since the bytes stay in `received`.
   */
  #isRead = false;
  get bodyUsed() {
    return this.#isRead;
  }
  get status() {
    // Until `start` has stored an answer the status is -1, and the other getters give empty values
    // instead of throwing.
    return this.received?.answer.status ?? -1;
  }
  get statusText() {
    return this.received?.answer.statusText ?? '';
  }
  get url() {
    return this.received?.answer.url ?? '';
  }
  get redirected() {
    return this.received?.answer.redirected ?? false;
  }
  get _rawHeaders() {
    return Array.from(this.received?.answer.headers ?? [], ([name, value]) => [name, value]);
  }
  // JavaScript's `Response` has methods of the same names, so these do not call each other.
  async arrayBuffer() {
    // The body can be read only after `start` has stored an answer. Before that, the promise of
    // each reading method is rejected.
    this.#isRead = true;
    return ownBytes(this.received!.bytes).buffer;
  }
  async text() {
    this.#isRead = true;
    return this.received!.bytes.toString();
  }
  async startStreaming() {
    this.#isRead = true;
    return ownBytes(this.received!.bytes);
  }
  cancelStreaming() {}
}

interface Options {
  method: string;
  headers: [string, string][];
  redirect: RequestRedirect;
}

class NativeRequest extends SharedObject {
  response: NativeResponse;
  /**
   * Belongs to this one request. An aborted controller stays aborted, so a request that was
   * cancelled cannot be started afresh.
   */
  #cancel = new node.AbortController();
  constructor(response: NativeResponse) {
    super();
    this.response = response;
  }
  /**
   * Fills the response that was given to the constructor and returns that same object, so whoever
   * already holds it sees the status and the body, too.
   */
  async start(url: string, { method, headers, redirect }: Options, body: BodyInit | null) {
    try {
      const sent = headers.map(([name, value]): [string, string] => [String(name), String(value)]);
      // A body of null means none, and is passed on as undefined.
      const options = { method, headers: sent, redirect, body: body ?? undefined };
      this.response.received = await send(url, options, this.#cancel);
    } catch (error) {
      // A reason need not be an Error: a plain string has no message and is written out itself, as
      // in "fetch failed: cancelled".
      throw new Error(`fetch failed: ${(error as Error)?.message ?? error}`);
    }
    return this.response;
  }
  cancel() {
    this.#cancel.abort('cancelled');
  }
}

define('ExpoFetchModule', {}, { NativeResponse, NativeRequest });
