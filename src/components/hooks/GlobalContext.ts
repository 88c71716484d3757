import { createContext } from 'react';

/** Values that the root component provides for all screens. */
export interface GlobalContextValue {
  /** How the company writes dates and times. */
  globalDateTimeFormat: string;
  globalDateFormat: string;
  globalTimeFormat: string;
  /** Whether the services can be reached; null until the first check has ended. */
  isOnline: boolean | null;
}

export const GlobalContext = createContext<GlobalContextValue>({
  globalDateTimeFormat: '',
  globalDateFormat: '',
  globalTimeFormat: '',
  isOnline: true,
});
