import { tellIfNotOpened } from '@/foundation/tellIfNotOpened';
import { links } from '@/platform/links';

/** Opens a web page in the browser inside the app. */
export const openPage = (url: string): void => tellIfNotOpened('openPage', links.sheet(url));
