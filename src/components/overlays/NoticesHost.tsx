import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { backOutOfAlert, currentNotices, pressAlertButton, subscribeNotices } from '@/platform/notices';
import { AlertDialog } from './AlertDialog';
import { Overlay } from './Overlay';
import { ToastBox } from './ToastBox';
import { TopLayer } from './TopLayer';

/** Draws the alerts and toasts of the whole app; it stands once, at the root. */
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
        <TopLayer>
          <View key={toast.id} style={[styles.toast, toast.place === 'bottom' && styles.bottom]}>
            <ToastBox message={toast.text} />
          </View>
        </TopLayer>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  toast: {
    pointerEvents: 'none',
    flex: 1,
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingHorizontal: 20,
    paddingBottom: 80,
  },
  bottom: { paddingBottom: 24 },
});
