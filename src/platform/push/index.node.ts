import { listeners } from '../listeners';
import type { Push, PushMessage } from './types';

const subscribers = listeners<[PushMessage]>();

/** Lets a test send a message to the app in the foreground. */
export const deliverPush = (data: Record<string, string>) => subscribers.tell({ data });

export const push: Push = {
  requestPermission: async () => 'authorized',
  token: async () => 'test-device',
  setCompany() {},
  onMessage: subscribers.add,
  setBackgroundHandler() {},
};
