import { settings } from '../settings';
import { createLogSink } from './logSink';
import type { OpenLogSink } from './types';

export const openLogSink: OpenLogSink = (options) =>
  createLogSink(options, (events) =>
    fetch(`${settings.logs}/${encodeURIComponent(options.group)}/${encodeURIComponent(options.stream)}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ events }),
    }),
  );
