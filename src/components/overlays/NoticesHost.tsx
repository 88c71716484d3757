import { type ReactNode, useSyncExternalStore } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { backOutOfAlert, currentNotices, pressAlertButton, subscribeNotices } from '@/platform/notices';
import type { Alert } from '@/platform/notices/types';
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
        <AlertLayer alert={alert}>
          <AlertDialog key={alert.id} alert={alert} onPress={pressAlertButton} />
        </AlertLayer>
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

function AlertLayer({ alert, children }: { alert: Alert; children: ReactNode }) {
  // iOS shows no second modal beside an open sheet
  if (Platform.OS === 'ios') {
    return (
      <TopLayer>
        <View aria-modal style={styles.fill}>
          {children}
        </View>
      </TopLayer>
    );
  }
  return (
    <Overlay
      visible
      onBack={backOutOfAlert}
      aria-label={alert.title}
      {...(alert.message && { 'aria-describedby': 'alert-message' })}
    >
      {children}
    </Overlay>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  toast: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingHorizontal: 20,
    paddingBottom: 80,
  },
  bottom: { paddingBottom: 24 },
});
