import { listeners } from '../listeners';
import { systemToast } from './systemToast';
import type { Alert, AlertButton, CurrentNotices, Notices } from './types';

const toastMs = { short: 2000, long: 3500 };

/** Android cuts a toast after two lines. A text of this length always fits. */
const SYSTEM_TOAST_LENGTH = 66;

const watchers = listeners<[]>();
let waiting: Alert[] = [];
let current: CurrentNotices = { alert: null, toast: null };
let toastTimer: ReturnType<typeof setTimeout> | undefined;
let lastId = 0;

const nextId = () => {
  lastId += 1;
  return lastId;
};

const show = (change: Partial<CurrentNotices>) => {
  current = { ...current, ...change };
  watchers.tell();
};

/** Holds the alerts and toasts to show. `NoticesHost` at the root of the app draws them. */
export const notices: Notices = {
  alert(title, message, buttons) {
    waiting = [
      ...waiting,
      { id: nextId(), title, message, buttons: buttons?.length ? buttons : [{ text: 'OK' }] },
    ];
    if (waiting.length === 1) show({ alert: waiting[0] });
  },
  toast(text, length, position = 'default') {
    if (systemToast) {
      if (text.length > SYSTEM_TOAST_LENGTH) notices.alert(text);
      else systemToast(text, length);
      return;
    }
    clearTimeout(toastTimer);
    toastTimer = setTimeout(() => show({ toast: null }), toastMs[length]);
    show({ toast: { id: nextId(), text, position } });
  },
};

export const subscribeNotices = watchers.add;

/** The same object until something changes. */
export const currentNotices = () => current;

/** Closes the alert, shows the next one that is waiting, and calls the button's `onPress`. */
export function pressAlertButton(button: AlertButton) {
  if (!current.alert?.buttons.includes(button)) return;
  waiting = waiting.slice(1);
  show({ alert: waiting[0] ?? null });
  button.onPress?.();
}

/** For Escape and the back key: presses the "cancel" button or the only one. An alert with neither stays open. */
export function backOutOfAlert() {
  const buttons = current.alert?.buttons ?? [];
  const way =
    buttons.find((button) => button.style === 'cancel') ?? (buttons.length === 1 ? buttons[0] : undefined);
  if (way) pressAlertButton(way);
}
