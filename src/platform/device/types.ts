import type { Off } from '../types';

export interface Device {
  readonly version: string;
  readonly build: string;
  timeZone(): string;
  isTablet(): boolean;
  isLowPower(): Promise<boolean>;
  onActive(listener: (active: boolean) => void): Off;
  /** The newest handler is asked first; true means that it took the press. */
  onBack(handler: () => boolean): Off;
  exitApp(): void;
  /** The keyboard's height; 0 when it is hidden. */
  onKeyboard(listener: (height: number) => void): Off;
  dismissKeyboard(): void;
}
