import { useEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { backOutOfAlert, currentNotices, pressAlertButton, subscribeNotices } from '@/platform/notices';
import type { Toast } from '@/platform/notices/types';
import { AlertDialog } from './AlertDialog';
import { lowestFreeEdge } from './lowestFreeEdge';
import { Overlay } from './Overlay';
import { ToastBox } from './ToastBox';
import { TopLayer } from './TopLayer';
import { measureBars } from './toastPosition';

/** Draws the alerts and toasts of the whole app. The root renders it once. */
export function NoticesHost() {
  const { alert, toast } = useSyncExternalStore(subscribeNotices, currentNotices, currentNotices);
  return (
    <>
      {alert && (
        <Overlay
          visible
          onBack={backOutOfAlert}
          aria-label={alert.title}
          {...(alert.message && { 'aria-describedby': 'alert-message' })}
        >
          <AlertDialog key={alert.id} alert={alert} onPress={pressAlertButton} />
        </Overlay>
      )}
      {toast && (
        // A new layer for each: a sheet may have opened above the last one.
        <TopLayer key={toast.id}>
          <PlacedToast {...toast} />
        </TopLayer>
      )}
    </>
  );
}

/** From the window's lower edge, when no bar is there. */
const DISTANCES = { default: 80, bottom: 24 };
const GAP = 12;
const LOOK_AGAIN_MS = 150;

function PlacedToast({ text, position }: Toast) {
  const { height } = useWindowDimensions();
  const floor = height - useKeyboardHeight();
  const [edge, setEdge] = useState(floor);
  // Measured again and again: another page or a sheet may open while the toast is shown.
  useEffect(() => {
    let isShown = true;
    const look = async () => {
      const found = lowestFreeEdge(await measureBars(), floor);
      if (isShown) setEdge(found);
    };
    void look();
    const timer = setInterval(look, LOOK_AGAIN_MS);
    return () => {
      isShown = false;
      clearInterval(timer);
    };
  }, [floor]);
  const paddingBottom = Math.max(height - floor + DISTANCES[position], height - edge + GAP);
  return (
    <View style={[styles.toast, { paddingBottom }]}>
      <ToastBox message={text} />
    </View>
  );
}

const styles = StyleSheet.create({
  toast: {
    pointerEvents: 'none',
    flex: 1,
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingHorizontal: 20,
  },
});
