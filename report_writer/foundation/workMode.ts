import { listeners } from '@/platform/listeners';
import { rwStorage } from './rwStorage';
import { Strings } from './strings';

let online: boolean | undefined;
const changes = listeners<[online: boolean]>();

/** The mode that the inspector has chosen, whatever the connection does. Offline until a report was opened. */
export const isOnlineMode = (): boolean => online === true;

/** Takes effect at once. Listeners are called only when the mode changes. */
export function setWorkMode(isOnline: boolean): void {
  const before = online;
  online = isOnline;
  void rwStorage.storeItem(Strings.IS_ONLINE, isOnline);
  void rwStorage.storeItem(Strings.ONLINE_STATUS, { newStatus: isOnline, oldStatus: before ?? isOnline });
  if (before !== isOnline) changes.tell(isOnline);
}

export const onWorkMode = changes.add;
