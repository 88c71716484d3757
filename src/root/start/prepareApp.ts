import { updateDB } from '@/database/updateDB';
import { remoteSettings } from '@/platform/remoteSettings';
import { endUnusedSession } from '@/root/sessionChecks';
import { restoreStore } from '@/store/createStore';
import { store } from '@/store/store';

let restored: Promise<void> | undefined;

/** What has to be there before the first screen. Rejects when the office data can't be opened; may then be tried again. */
export async function prepareApp(): Promise<void> {
  restored ??= restoreStore(store);
  await Promise.all([remoteSettings.load(), restored, updateDB()]);
  // the home page notes the time of this visit as soon as it is drawn
  await endUnusedSession(store);
}
