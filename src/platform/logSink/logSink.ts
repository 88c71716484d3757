import type { LogSink, LogSinkOptions } from './types';

interface LogEvent {
  message: string;
  timestamp: number;
}

/** Holds the lines it is given and sends them together, one period after the first. */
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
          // a log that cannot be sent has nobody to tell
          send(events).catch(() => {});
        }, options.periodMs);
      held.push({ message: JSON.stringify(line), timestamp: Date.now() });
    },
  };
}
