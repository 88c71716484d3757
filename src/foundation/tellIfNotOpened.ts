import { notices } from '@/platform/notices';
import { logError } from './logger';

/** For the functions of `links`: a device may have no app for an address, and then a press would show nothing. */
export const tellIfNotOpened = (operation: string, opening: Promise<void>): void =>
  void opening.catch(() => {
    logError(`${operation} failed`);
    notices.toast('This could not be opened on your device.', 'long');
  });
