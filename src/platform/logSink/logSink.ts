import type { LogEvent, LogSink, LogSinkOptions } from './types';

/** The service refuses a request with an event above 256 kB. In JSON a character takes up to six bytes. */
const LONGEST_LINE = 40_000;

/** Collects lines and sends them together, one period after the first. */
export function createLogSink(
  options: LogSinkOptions,
  send: (events: LogEvent[]) => Promise<unknown>,
): LogSink {
  if (!options.accessKeyId || !options.secretAccessKey) throw new Error('The log service has no credentials');
  let held: LogEvent[] = [];

  return {
    log(line) {
      if (!held.length)
        setTimeout(() => {
          const events = held;
          held = [];
          // a failure to send the log can't be logged
          send(events).catch(() => {});
        }, options.periodMs);
      held.push({ message: JSON.stringify(line.slice(0, LONGEST_LINE)), timestamp: Date.now() });
    },
  };
}
