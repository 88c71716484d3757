export interface LogSinkOptions {
  group: string;
  stream: string;
  region: string;
  accessKeyId: string;
  secretAccessKey: string;
  periodMs: number;
}

export interface LogEvent {
  /** The line, encoded as a JSON text. */
  message: string;
  /** Milliseconds since 1970. */
  timestamp: number;
}

export interface LogSink {
  log(line: string): void;
}

/** Throws when a credential is empty. */
export type OpenLogSink = (options: LogSinkOptions) => LogSink;
