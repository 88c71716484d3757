import type { FileUrl } from '../types';

export interface Links {
  /** https, tel:, sms: and mailto: addresses. `ready` is as for `view`. */
  open(url: string, ready?: string): Promise<void>;
  /** A browser sheet inside the app. */
  sheet(url: string): Promise<void>;
  directions(options: { from?: string; to: string; zoom?: number }): Promise<void>;
  address(query: string): Promise<void>;
  /**
   * Opens a file in the system's viewer. A browser opens it only shortly after a press. Later an alert with the title
   * `ready` asks the user to press again.
   */
  view(file: FileUrl, ready?: string): Promise<void>;
}
