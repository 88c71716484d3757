import { signRequest } from './signRequest';
import type { LogEvent, LogSinkOptions } from './types';

/** The limits of a request, and the bytes that the service counts for each event besides its text. */
const [MOST_EVENTS, MOST_BYTES, EVENT_BYTES] = [10_000, 1_048_576, 26];
/** The most bytes of one UTF-16 unit in UTF-8. */
const CHARACTER_BYTES = 3;

/** Divides the events into requests within the limits of Amazon CloudWatch Logs, sorted by time as it requires. */
function inBatches(events: readonly LogEvent[]): LogEvent[][] {
  const batches: LogEvent[][] = [];
  let room = 0;
  for (const event of [...events].sort((one, other) => one.timestamp - other.timestamp)) {
    const size = event.message.length * CHARACTER_BYTES + EVENT_BYTES;
    const last = batches.at(-1);
    if (last && size <= room && last.length < MOST_EVENTS) last.push(event);
    else {
      batches.push([event]);
      room = MOST_BYTES;
    }
    room -= size;
  }
  return batches;
}

/** Only the type of the failure, since the message of a refused signature repeats the request. */
const reasonOf = ({ __type, rejectedLogEventsInfo }: Record<string, unknown>) =>
  __type ?? (rejectedLogEventsInfo && JSON.stringify(rejectedLogEventsInfo));

/** Sends lines to a stream of Amazon CloudWatch Logs, whose address is `url`. A refusal shows on the console. */
export async function putLogEvents(
  url: string,
  { group, stream, ...access }: LogSinkOptions,
  events: readonly LogEvent[],
): Promise<void> {
  for (const logEvents of inBatches(events)) {
    const body = JSON.stringify({ logGroupName: group, logStreamName: stream, logEvents });
    const headers = {
      'content-type': 'application/x-amz-json-1.1',
      'x-amz-target': 'Logs_20140328.PutLogEvents',
    };
    const answer = await fetch(url, {
      method: 'POST',
      headers: signRequest({ url, headers, body }, 'logs', access),
      body,
    });
    const reason = reasonOf(await answer.json().catch(() => ({})));
    if (!answer.ok || reason)
      console.warn(`The log service has refused lines: ${answer.status} ${reason ?? ''}`);
  }
}
