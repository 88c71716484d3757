export interface AlertButton {
  text: string;
  onPress?(): void;
  style?: 'cancel' | 'destructive';
}

type ToastLength = 'short' | 'long';

export type SystemToast = (text: string, length: ToastLength) => void;

export interface Notices {
  /** Without buttons there is one, "OK". Alerts wait for each other. */
  alert(title: string, message?: string, buttons?: AlertButton[]): void;
  /** The newest toast takes the place of the one before. */
  toast(text: string, length: ToastLength, position?: 'default' | 'bottom'): void;
}

export interface Alert {
  id: number;
  title: string;
  message?: string;
  buttons: AlertButton[];
}

export interface Toast {
  id: number;
  text: string;
  position: 'default' | 'bottom';
}

export interface CurrentNotices {
  alert: Alert | null;
  toast: Toast | null;
}
