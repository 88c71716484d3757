import { Platform } from 'react-native';
import { logError } from '@/foundation/logger';

const serviceWorkers =
  Platform.OS === 'web' && process.env.NODE_ENV === 'production' ? navigator.serviceWorker : undefined;

/** Lets the browser keep the app's own files, so that it opens without a connection. */
export function keepForOffline(): void {
  serviceWorkers
    ?.register('/sw.js')
    .catch((error: unknown) => logError(`The service worker could not start: ${error}`));
}

const ACTIVATION_MS = 3000;

/**
 * Reloads the page when the browser has stored a new version of the app since the last start. To be called before the
 * app does anything else; it resolves when this version is to go on.
 */
export async function openNewVersion(): Promise<void> {
  const registration = await serviceWorkers?.getRegistration().catch(() => undefined);
  const waiting = registration?.waiting;
  if (!serviceWorkers || !waiting) return registration?.active?.postMessage('started');
  await new Promise<void>((goOn) => {
    const reload = () => {
      clearTimeout(timer);
      window.location.reload();
    };
    const timer = setTimeout(() => {
      serviceWorkers.removeEventListener('controllerchange', reload);
      goOn();
    }, ACTIVATION_MS);
    serviceWorkers.addEventListener('controllerchange', reload, { once: true });
    waiting.postMessage('activate');
  });
}
