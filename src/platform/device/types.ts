import type { Off } from '../types';

export interface Device {
  readonly version: string;
  readonly build: string;
  timeZone(): string;
  isTablet(): boolean;
  isLowPower(): Promise<boolean>;
  onActive(listener: (active: boolean) => void): Off;
  /** The newest handler is called first. It returns true when it has handled the press. */
  onBack(handler: () => boolean): Off;
  /** The same for leaving a page: in the browser its own Back button, which `onBack` hears only in an overlay. */
  onWayBack(handler: () => boolean): Off;
  /**
   * Called when the browser is about to reload or close the page; never on a phone. A handler returns true when data
   * would be lost. The browser then asks the user whether to stay.
   */
  onUnload(handler: () => boolean): Off;
  exitApp(): void;
  /** How much of the window's height the keyboard covers; 0 when it is hidden. */
  onKeyboard(listener: (height: number) => void): Off;
  dismissKeyboard(): void;
}
