import { notices } from '@/platform/notices';

let isTelling = false;

/**
 * The office no longer accepts the log-in. The start of the app and the sync may find out at the same time: the
 * user reads it once.
 */
export function tellThatSessionEnds(title: string, message: string, onRead: () => void): void {
  if (isTelling) return;
  isTelling = true;
  const onPress = () => {
    isTelling = false;
    onRead();
  };
  notices.alert(title, message, [{ text: 'Okay', onPress }]);
}
