import type { Off } from '../types';

export interface PushMessage {
  data: Record<string, string>;
}

export interface Push {
  /** Never asks the user: messages come over the app's own connection. */
  requestPermission(): Promise<'authorized' | 'provisional' | 'denied'>;
  /** Names this device to the service. */
  token(): Promise<string | null>;
  /** From now on messages of this company arrive; of none with null. */
  setCompany(company: string | null): void;
  /** Messages that arrive while the app is in the foreground. */
  onMessage(listener: (message: PushMessage) => void): Off;
  /** Gets the messages that arrive while the app is not in the foreground. */
  setBackgroundHandler(handler: (message: PushMessage) => Promise<void>): void;
}
