import { useEffect } from 'react';
import { settings } from '../settings';
import type { Off } from '../types';
import { activity } from './activity';
import { report, setAccount } from './report';
import type { Monitoring, MonitoringConfig, MonitoringProviderProps } from './types';
import { onUnhandledError } from './unhandledErrors';

let user: { id: string; name: string; ck: string } | null = null;
let running: Off | undefined;
let errorsWatched = false;
const lot = Math.random() * 100;

const tell = (entry: object) => report('monitoring', { user, ...entry });

/**
 * The address without its query, which may have text that the user has typed. For the geocoding service the path may
 * too.
 */
const safeAddress = (address: string) =>
  settings.geocoding && address.startsWith(settings.geocoding)
    ? settings.geocoding
    : address.split(/[?#]/)[0];

function observe(type: 'resource' | 'longtask', see: (entry: PerformanceEntry) => void): Off {
  if (!globalThis.PerformanceObserver?.supportedEntryTypes?.includes(type)) return () => {};
  const observer = new PerformanceObserver((list) => {
    for (const entry of list.getEntries()) see(entry);
  });
  observer.observe({ type });
  return () => observer.disconnect();
}

function start(config: MonitoringConfig): Off {
  setAccount('monitoring', { key: config.clientToken });
  const ends: Off[] = [
    observe('longtask', ({ duration }) => {
      if (duration >= config.longTaskMs) tell({ kind: 'longTask', ms: Math.round(duration) });
    }),
  ];
  if (config.trackResources)
    ends.push(
      observe('resource', ({ name, duration }) => {
        // Reporting its own requests would cause new ones without end.
        if (!name.startsWith(settings.telemetry))
          tell({ kind: 'request', address: safeAddress(name), ms: Math.round(duration) });
      }),
    );
  if (config.trackInteractions) ends.push(activity.add(tell));
  if (config.trackErrors && !errorsWatched) {
    errorsWatched = true;
    onUnhandledError((error) => {
      if (running) tell({ kind: 'error', message: error instanceof Error ? error.message : String(error) });
    });
  }
  tell({ kind: 'start', application: config.applicationId, environment: config.environment });
  return () => {
    for (const end of ends) end();
  };
}

export const monitoring: Monitoring = {
  setUser(next) {
    user = next;
  },
  stop() {
    running?.();
    running = undefined;
  },
};

/** Watches the app from the first time it is drawn until `monitoring.stop`. */
export function MonitoringProvider({ config, children }: MonitoringProviderProps) {
  useEffect(() => {
    if (!running && lot < config.sampleRate) running = start(config);
  }, [config]);
  return children;
}
