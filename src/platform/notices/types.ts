export interface AlertButton {
  text: string;
  onPress?(): void;
  style?: 'cancel' | 'destructive';
}

export interface Notices {
  alert(title: string, message?: string, buttons?: AlertButton[]): void;
  toast(text: string, length: 'short' | 'long', place?: 'default' | 'bottom'): void;
}
