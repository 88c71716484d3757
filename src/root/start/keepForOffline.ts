import { Platform } from 'react-native';
import { logError } from '@/foundation/logger';

/** Lets the browser keep the app's own files, so that it opens without a connection. */
export function keepForOffline(): void {
  if (Platform.OS !== 'web' || process.env.NODE_ENV !== 'production' || !navigator.serviceWorker) return;
  navigator.serviceWorker
    .register('/sw.js')
    .catch((error: unknown) => logError(`The service worker could not start: ${error}`));
}
