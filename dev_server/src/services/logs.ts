/** Stands in for Amazon CloudWatch Logs: takes signed `PutLogEvents` requests for one stream, as strictly as it does. */
import { createHash, createHmac } from 'node:crypto';
import type { Service } from '../contract.ts';

export const logAccess = { region: 'us-west-2', id: 'local', secret: 'local-log-secret' };
const STREAM = { logGroupName: 'qav-mobile-app', logStreamName: 'general' };

const MINUTE_MS = 60_000;
const LONGEST_SKEW_MS = 5 * MINUTE_MS;
/**
 * Events may be at most 14 days old and at most 2 hours ahead of the server's clock.
 */
const [OLDEST_MS, NEWEST_MS] = [14 * 24 * 60 * MINUTE_MS, 120 * MINUTE_MS];
/**
 * Each event counts 26 bytes on top of its message, so the longest message that passes has 262,144
 * - 26 = 262,118 bytes. The limit for the whole batch includes these extra bytes too.
 */
const [MOST_EVENTS, MOST_BYTES, LONGEST_EVENT, EVENT_BYTES] = [10_000, 1_048_576, 262_144, 26];

const reply = (status: number, answer: object) =>
  Response.json(answer, { status, headers: { 'content-type': 'application/x-amz-json-1.1' } });
const refuse = (__type: string, message = '') => reply(400, { __type, message });

const sha256 = (text: string) => createHash('sha256').update(text).digest('hex');
/**
 * Returns raw bytes, because each result serves as the key of the next step; only the final
 * signature is written as hex.
 */
const hmac = (key: string | Buffer, text: string) => createHmac('sha256', key).update(text).digest();

/** Signature Version 4 of a request, over the headers that `signedHeaders` names. */
export function signatureOf(request: Request, body: string, signedHeaders: string): string {
  const { host, pathname } = new URL(request.url);
  const time = request.headers.get('x-amz-date') ?? '';
  // The lines follow the order of `signedHeaders`, as the client must have signed them. The host
  // is taken from the URL, and a header that is absent counts as empty.
  const lines = signedHeaders
    .split(';')
    .map((name) => `${name}:${name === 'host' ? host : (request.headers.get(name) ?? '')}\n`);
  // The parts and their line breaks must match the client's byte for byte, or the hashes differ.
  // The empty line after the path is the place of the query string.
  const canonical = `${request.method}\n${pathname}\n\n${lines.join('')}\n${signedHeaders}\n${sha256(body)}`;
  const day = time.slice(0, 8);
  const toSign = `AWS4-HMAC-SHA256\n${time}\n${day}/${logAccess.region}/logs/aws4_request\n${sha256(canonical)}`;
  // The key is derived in steps from the secret, the day, the region and the service, so a
  // signature made for one day doesn't fit another.
  const key = hmac(
    hmac(hmac(hmac(`AWS4${logAccess.secret}`, day), logAccess.region), 'logs'),
    'aws4_request',
  );
  return hmac(key, toSign).toString('hex');
}

/**
 * Returns undefined when the signature holds, and otherwise the finished refusal for the caller to
 * send.
 */
function refusalOfSignature(request: Request, body: string): Response | undefined {
  const time = request.headers.get('x-amz-date') ?? '';
  const [, id, scope, names = '', signature] =
    /^AWS4-HMAC-SHA256 Credential=([^/]+)\/([^,]+), SignedHeaders=([^,]+), Signature=(\w+)$/.exec(
      request.headers.get('authorization') ?? '',
    ) ?? [];
  if (!signature) return refuse('MissingAuthenticationTokenException');
  if (id !== logAccess.id) return refuse('UnrecognizedClientException');
  // Rewrites "20260514T100000Z" as "2026-05-14T10:00:00Z", which `Date.parse` reads. Any other
  // shape ends as NaN or a wrong time; NaN fails the comparison below and so leads to a refusal.
  const sentAt = Date.parse(time.replace(/^(\d{4})(\d\d)(\d\d)T(\d\d)(\d\d)(\d\d)Z$/, '$1-$2-$3T$4:$5:$6Z'));
  // All four conditions must hold: a time within five minutes of the real clock, a scope for that
  // same day, the three required headers among the signed ones, and an equal signature.
  const isSigned =
    Math.abs(Date.now() - sentAt) <= LONGEST_SKEW_MS &&
    scope === `${time.slice(0, 8)}/${logAccess.region}/logs/aws4_request` &&
    ['host', 'x-amz-date', 'x-amz-target'].every((name) => names.split(';').includes(name)) &&
    signature === signatureOf(request, body, names);
  return isSigned ? undefined : refuse('InvalidSignatureException');
}

interface PutLogEvents {
  logGroupName?: string;
  logStreamName?: string;
  logEvents?: { message: string; timestamp: number }[];
}

/** The app writes each line as a JSON text. */
const lineOf = (message: string): string => {
  // A line sent as the JSON text "\"hello\"" is stored as hello; a message that isn't JSON is
  // stored as it came.
  try {
    return String(JSON.parse(message));
  } catch {
    return message;
  }
};

export const logs: Service = {
  name: 'logs',
  handle: async (request, _path, { journal }) => {
    if (request.headers.get('x-amz-target') !== 'Logs_20140328.PutLogEvents')
      return refuse('UnknownOperationException');
    // The body is read as text, since the signature covers its exact characters; it is parsed only
    // after the signature has been accepted.
    const body = await request.text();
    const refusal = refusalOfSignature(request, body);
    if (refusal) return refusal;

    const { logEvents = [], ...stream }: PutLogEvents = JSON.parse(body);
    if (stream.logGroupName !== STREAM.logGroupName || stream.logStreamName !== STREAM.logStreamName)
      return refuse('ResourceNotFoundException', 'The specified log stream does not exist.');
    const sizes = logEvents.map(({ message }) => Buffer.byteLength(message) + EVENT_BYTES);
    // Equal timestamps are in order. The first event has no predecessor and is compared with 0.
    const isInOrder = logEvents.every(
      ({ timestamp }, index) => timestamp >= (logEvents[index - 1]?.timestamp ?? 0),
    );
    // One breach refuses the whole batch, and nothing reaches the journal.
    if (
      !logEvents.length ||
      logEvents.length > MOST_EVENTS ||
      !isInOrder ||
      sizes.some((size) => size > LONGEST_EVENT) ||
      sizes.reduce((sum, size) => sum + size, 0) > MOST_BYTES
    )
      return refuse('InvalidParameterException');

    const now = Date.now();
    const isTaken = ({ timestamp }: { timestamp: number }) =>
      timestamp > now - OLDEST_MS && timestamp < now + NEWEST_MS;
    // Events outside the time window are merely left out, while the others are kept. The answer
    // stays 200 and gives the number left out: of ten events with two too old, it reports 2.
    const taken = logEvents.filter(isTaken);
    for (const { message, timestamp } of taken)
      journal.add('log', {
        group: STREAM.logGroupName,
        stream: STREAM.logStreamName,
        timestamp,
        text: lineOf(message),
      });
    return reply(
      200,
      taken.length < logEvents.length
        ? { rejectedLogEventsInfo: { rejected: logEvents.length - taken.length } }
        : {},
    );
  },
};
