import type { FileUrl } from '../types';

export interface Links {
  /** https, tel:, sms: and mailto: addresses. */
  open(url: string): Promise<void>;
  /** A browser sheet inside the app. */
  sheet(url: string): Promise<void>;
  directions(options: { from?: string; to: string; zoom?: number }): Promise<void>;
  place(query: string): Promise<void>;
  /** Opens a file in the system's viewer. */
  view(file: FileUrl): Promise<void>;
}
