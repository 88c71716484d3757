import { settings } from '../settings';
import { createLogSink } from './logSink';
import type { OpenLogSink } from './types';

export const openLogSink: OpenLogSink = (options) =>
  createLogSink(options, async (events) => {
    // Loaded only when needed, since most users never log a failure.
    const { putLogEvents } = await import('./putLogEvents');
    await putLogEvents(settings.logs, options, events);
  });
