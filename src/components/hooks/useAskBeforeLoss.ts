import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { device } from '@/platform/device';
import { currentNotices, notices } from '@/platform/notices';

const WARNING = 'If you continue, the entered information will be lost.\u00A0Do you want to continue?';

function askToContinue(onYes: () => void) {
  // A slow phone takes a second press before the question shows.
  if (currentNotices().alert?.message === WARNING) return;
  notices.alert('Warning', WARNING, [
    { text: 'Yes', onPress: onYes },
    { text: 'No', style: 'cancel' },
  ]);
}

/**
 * For input that is nowhere else until a button saves it. While `hasInput`, every way out of the page asks first: its
 * own button, the back key, the browser's Back, an iPhone's swipe. The browser also asks before it reloads the page.
 * A sheet closes through `closeAfterAsking`. After `noteSaved` nothing asks any more, also before the next render.
 */
export function useAskBeforeLoss(hasInput: boolean, ask: (onLeave: () => void) => void = askToContinue) {
  const navigation = useNavigation();
  const isSaved = useRef(false);
  const closeAfterAsking = (close: () => void) => (hasInput && !isSaved.current ? ask(close) : close());
  usePreventRemove(hasInput, ({ data }) => closeAfterAsking(() => navigation.dispatch(data.action)));
  useEffect(() => (hasInput ? device.onUnload(() => !isSaved.current) : undefined), [hasInput]);
  return {
    closeAfterAsking,
    noteSaved() {
      isSaved.current = true;
    },
  };
}
