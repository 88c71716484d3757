import type { Off } from '../types';

export interface PushMessage {
  data: Record<string, string>;
}

export interface Push {
  requestPermission(): Promise<'authorized' | 'provisional' | 'denied'>;
  token(): Promise<string | null>;
  /** Messages that arrive while the app is in the foreground. */
  onMessage(listener: (message: PushMessage) => void): Off;
  setBackgroundHandler(handler: (message: unknown) => Promise<void>): void;
}
