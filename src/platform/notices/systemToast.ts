import type { SystemToast } from './types';

/** Only Android has toasts of its own. They lie above every sheet, which the app's would not. */
export const systemToast: SystemToast | undefined = undefined;
