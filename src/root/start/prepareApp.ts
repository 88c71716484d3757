import { updateDB } from '@/database/updateDB';
import { remoteSettings } from '@/platform/remoteSettings';
import { endUnusedSession } from '@/root/sessionChecks';
import { restoreStore } from '@/store/createStore';
import { store } from '@/store/store';

let restored: Promise<void> | undefined;

/** Loads what the first screen needs. Rejects when the database can't be opened, and can then be called again. */
export async function prepareApp(): Promise<void> {
  restored ??= restoreStore(store).catch((error) => {
    restored = undefined;
    throw error;
  });
  await Promise.all([remoteSettings.load(), restored, updateDB()]);
  // Before the first screen: the home page stores the time of this visit as soon as it is drawn.
  await endUnusedSession(store);
}
