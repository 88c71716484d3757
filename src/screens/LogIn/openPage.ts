import { logError } from '@/foundation/logger';
import { links } from '@/platform/links';

/** Opens a web page in the browser inside the app. */
export const openPage = (url: string): void =>
  void links.sheet(url).catch((error) => logError(`in openPage: ${error}`));
