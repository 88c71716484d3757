import type { OpenLogSink } from './types';

/** Every line that a test's app has logged, oldest first. */
export const loggedLines: string[] = [];

export const openLogSink: OpenLogSink = (options) => {
  if (!options.accessKeyId || !options.secretAccessKey) throw new Error('The log service has no credentials');
  return { log: (line) => void loggedLines.push(line) };
};
