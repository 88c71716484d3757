import { usePreventRemove } from '@react-navigation/native';
import { useEffect } from 'react';
import { device } from '@/platform/device';
import { currentNotices, notices } from '@/platform/notices';
import { useReportNavigation } from '../../navigation/hooks';

const WARNING = 'If you continue, the entered information will be lost.\u00A0Do you want to continue?';

function ask(onYes: () => void) {
  // A slow phone takes a second press before the question shows.
  if (currentNotices().alert?.message === WARNING) return;
  notices.alert('Warning', WARNING, [
    { text: 'Yes', onPress: onYes },
    { text: 'No', style: 'cancel' },
  ]);
}

/**
 * For input that only a button saves. While `hasInput`, every way out of the screen asks first: the arrow, the back
 * key, the browser's Back, a swipe. A reload asks too. A sheet closes through the returned function, which does the
 * same.
 */
export function useAskBeforeLoss(hasInput: boolean): (close: () => void) => void {
  const navigation = useReportNavigation();
  usePreventRemove(hasInput, ({ data }) => ask(() => navigation.dispatch(data.action)));
  useEffect(() => (hasInput ? device.onUnload(() => true) : undefined), [hasInput]);
  return (close) => (hasInput ? ask(close) : close());
}
