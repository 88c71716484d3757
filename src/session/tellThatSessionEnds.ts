import { notices } from '@/platform/notices';

let isTelling = false;

/** Alerts the user that the session has expired. Start-up and sync may both detect it; only one alert is shown. */
export function tellThatSessionEnds(title: string, message: string, onRead: () => void): void {
  if (isTelling) return;
  isTelling = true;
  const onPress = () => {
    isTelling = false;
    onRead();
  };
  notices.alert(title, message, [{ text: 'Okay', onPress }]);
}
