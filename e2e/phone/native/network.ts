// React Native's requests (XMLHttpRequest), and whether the phone is online.
import { Blob, Buffer } from 'node:buffer';
import { readFileSync } from 'node:fs';
import { emit } from './globals';
import { device, isIos, node, nothing, own } from './outside';
import { pathOf } from './paths';
import { addModules, constants, events, quiet } from './turboModules';

/**
 * Built anew at each call from `device.isOnline`, so a caller gets the connection as it is at that
 * moment.
 */
const state = () =>
  own(
    device.isOnline
      ? {
          type: 'wifi',
          isConnected: true,
          isInternetReachable: true,
          details: { isConnectionExpensive: false },
        }
      : { type: 'none', isConnected: false, isInternetReachable: false, details: null },
  );

/**
 * Holds what `send` has under way, from its call until the whole body is read, so that
 * `endRequests` can abort all of it.
 */
const running = new Set<AbortController>();

/** Ends what is under way, too, as a lost connection does. */
export function setOnline(isOnline: boolean) {
  // The flag changes first: `state()` reads it for the event below, and `send` refuses new
  // requests from here on.
  device.isOnline = isOnline;
  if (!isOnline) endRequests();
  emit('netInfo.networkStatusDidChange', state());
}

/**
 * Aborting makes the pending `send` reject, and its `finally` then takes the controller out of the
 * set.
 */
export function endRequests() {
  for (const request of running) request.abort('the connection is lost');
}

/** Sends a request through Node and reads the whole answer. */
export async function send(
  url: string,
  options: RequestInit,
  cancel = new node.AbortController(),
): Promise<{ answer: Response; bytes: Buffer<ArrayBuffer> }> {
  // Thrown before the controller joins `running`, so there is nothing to take out again.
  if (!device.isOnline) throw new Error('the phone is offline');
  running.add(cancel);
  try {
    const answer = await node.fetch(url, { ...options, signal: cancel.signal });
    // The body is read inside the `try`, so a connection that is lost halfway through an answer
    // still aborts it.
    return { answer, bytes: Buffer.from(await answer.arrayBuffer()) };
  } finally {
    running.delete(cancel);
  }
}

interface Part {
  fieldName: string;
  string: string;
  uri?: string;
  type?: string;
  name?: string;
}
/**
 * `bodyOf` uses the first filled member, in the order form, base64, file, string.
 */
interface Data {
  formData?: Part[];
  base64?: string;
  uri?: string;
  string?: string;
}
interface Query {
  method: string;
  url: string;
  headers: Record<string, string>;
  data?: Data;
  responseType: string;
  timeout: number;
}

/** A form whose files lie on the phone. */
function formOf(parts: Part[]) {
  const form = new node.FormData();
  for (const { fieldName, string, uri, type, name = 'file' } of parts) {
    // A part without `uri` is plain text. One with a `uri` is read from the disk, and its `string`
    // is ignored.
    if (uri === undefined) form.append(fieldName, string);
    else form.append(fieldName, new Blob([readFileSync(pathOf(uri))], { type }) as globalThis.Blob, name);
  }
  return form;
}

/**
 * An empty `base64` or `uri` counts as absent and falls through to `string`. With no member set
 * the result is undefined, so no body is sent.
 */
function bodyOf({ formData, base64, uri, string }: Data) {
  if (formData) return formOf(formData);
  if (base64) return Buffer.from(base64, 'base64');
  return uri ? readFileSync(pathOf(uri)) : string;
}

/**
 * The controllers by request id, for `abortRequest`. An entry goes when its request ends, so a
 * late abort finds nothing and does nothing.
 */
const cancels = new Map<number, AbortController>();

/**
 * The outcome goes out as events that carry the id, and a failure becomes a completion event too.
 * That is why the callers can drop the promise.
 */
async function answer(id: number, { method, url, headers, data = {}, responseType, timeout }: Query) {
  const cancel = new node.AbortController();
  cancels.set(id, cancel);
  // A `timeout` of 0 sets no timer. The timer runs until the body is read, not just until the
  // headers arrive.
  const timer = timeout ? setTimeout(() => cancel.abort('timeout'), timeout) : undefined;
  try {
    // Node writes the type of a form itself, with the boundary that it has chosen.
    const sent = Object.entries(headers).filter(
      ([name]) => !data.formData || name.toLowerCase() !== 'content-type',
    );
    // `fetch` throws on a GET with a body, so any data of a GET is left out.
    const body = method === 'GET' ? undefined : bodyOf(data);
    const { answer, bytes } = await send(url, { method, headers: Object.fromEntries(sent), body }, cancel);
    const received = own(Object.fromEntries(answer.headers));
    // The response must come before its data and the completion last. The body goes out as one
    // piece.
    emit('didReceiveNetworkResponse', [id, answer.status, received, answer.url]);
    emit('didReceiveNetworkData', [id, bytes.toString(responseType === 'base64' ? 'base64' : 'utf8')]);
    emit('didCompleteNetworkResponse', [id, null, false]);
  } catch (error) {
    // The last member says whether time ran out. Only the timer aborts with 'timeout'; a lost
    // connection or `abortRequest` leaves another reason, which gives false.
    emit('didCompleteNetworkResponse', [id, String(error), cancel.signal.reason === 'timeout']);
  } finally {
    clearTimeout(timer);
    cancels.delete(id);
  }
}

/**
 * Counts the ids for iOS, where the native side hands them out. On Android JavaScript brings its
 * own.
 */
let requests = 0;
addModules({
  RNCNetInfo: { ...events, configure: nothing, getCurrentState: async () => state() },
  Networking: {
    ...events,
    // The two systems have different signatures.
    sendRequest: isIos
      ? (query: Query, started: (id: number) => void) => {
          const id = ++requests;
          // JavaScript must know the id first: if a file to upload is missing, `answer` emits the
          // failure before it even returns.
          started(id);
          void answer(id, query);
        }
      : (
          method: string,
          url: string,
          id: number,
          headers: [string, string][],
          data: Data,
          responseType: string,
          _isIncremental: boolean,
          timeout: number,
        ) =>
          void answer(id, { method, url, headers: Object.fromEntries(headers), data, responseType, timeout }),
    abortRequest: (id: number) => cancels.get(id)?.abort(),
    clearCookies: (done: (hadSome: boolean) => void) => done(true),
  },
  BlobModule: {
    ...constants({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'blobs' }),
    // The polyfill of `fetch` makes an empty one. Nothing is kept, so reading one is a fault.
    ...quiet('addNetworkingHandler createFromParts'),
  },
  FileReaderModule: {},
  WebSocketModule: { ...events, ...quiet('connect send close') },
});
