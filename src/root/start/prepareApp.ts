import { Platform } from 'react-native';
import { db } from '@/database/db';
import { updateDB } from '@/database/updateDB';
import { remoteSettings } from '@/platform/remoteSettings';
import { checkSessionAtStart } from '@/root/sessionChecks';
import { openNewVersion } from '@/root/start/keepForOffline';
import { restoreStore } from '@/store/createStore';
import { store } from '@/store/store';

let restored: Promise<void> | undefined;

const SLOW_AFTER_MS = 20_000;

/**
 * The browser fetches SQLite before it opens the file. That takes minutes on a slow line, and never ends when the
 * script of its worker can't be fetched.
 */
function watchOpening(onSlow: () => void): void {
  if (Platform.OS !== 'web') return;
  const timer = setTimeout(onSlow, SLOW_AFTER_MS);
  const stop = () => clearTimeout(timer);
  db.open().then(stop, stop);
}

/**
 * Loads what the first screen needs. Rejects when the database can't be opened, and can then be called again. `onSlow`
 * is called when opening it takes long; a call to this function then would only wait for the same.
 */
export async function prepareApp(onSlow: () => void = () => {}): Promise<void> {
  await openNewVersion();
  watchOpening(onSlow);
  restored ??= restoreStore(store).catch((error) => {
    restored = undefined;
    throw error;
  });
  await Promise.all([remoteSettings.load(), restored, updateDB()]);
  // Before the first screen, where nothing can have been typed yet.
  await checkSessionAtStart(store);
}
