import type { Off } from '../types';

export interface PushMessage {
  data: Record<string, string>;
}

export interface Push {
  /** Never asks the user: messages come over the app's own connection. */
  requestPermission(): Promise<'authorized' | 'provisional' | 'denied'>;
  /** The identifier of this device at the service. */
  token(): Promise<string | null>;
  /** Receives the messages of this company from now on. Null stops them. */
  setCompany(company: string | null): void;
  /** Messages that arrive while the app is in the foreground. */
  onMessage(listener: (message: PushMessage) => void): Off;
  /** The handler is called for messages that arrive while the app is not in the foreground. */
  setBackgroundHandler(handler: (message: PushMessage) => Promise<void>): void;
}
