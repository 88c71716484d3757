import { listeners } from '../listeners';
import { systemToast } from './systemToast';
import type { Alert, AlertButton, CurrentNotices, Notices } from './types';

const toastMs = { short: 2000, long: 3500 };

/** What surely fits in the two lines after which Android cuts a toast. */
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

/** Keeps what is to be shown; one host at the root of the app draws it. */
export const notices: Notices = {
  alert(title, message, buttons) {
    waiting = [
      ...waiting,
      { id: nextId(), title, message, buttons: buttons?.length ? buttons : [{ text: 'OK' }] },
    ];
    if (waiting.length === 1) show({ alert: waiting[0] });
  },
  toast(text, length, place = 'default') {
    if (systemToast) {
      if (text.length > SYSTEM_TOAST_LENGTH) notices.alert(text);
      else systemToast(text, length);
      return;
    }
    clearTimeout(toastTimer);
    toastTimer = setTimeout(() => show({ toast: null }), toastMs[length]);
    show({ toast: { id: nextId(), text, place } });
  },
};

export const subscribeNotices = watchers.add;

/** The same object until something changes. */
export const currentNotices = () => current;

/** Closes the alert shown, then does what the button is for; the next alert in line follows. */
export function pressAlertButton(button: AlertButton) {
  if (!current.alert?.buttons.includes(button)) return;
  waiting = waiting.slice(1);
  show({ alert: waiting[0] ?? null });
  button.onPress?.();
}

/** Escape or the back key: presses the button that backs out. An alert that has none stays. */
export function backOutOfAlert() {
  const buttons = current.alert?.buttons ?? [];
  const way =
    buttons.find((button) => button.style === 'cancel') ?? (buttons.length === 1 ? buttons[0] : undefined);
  if (way) pressAlertButton(way);
}
