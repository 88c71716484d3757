import type { SystemToast } from './types';

/** Only Android has toasts of its own. They are above every sheet, unlike a toast drawn by the app. */
export const systemToast: SystemToast | undefined = undefined;
