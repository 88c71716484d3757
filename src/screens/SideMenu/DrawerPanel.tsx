import { useDrawerStatus } from '@react-navigation/drawer';
import { type ComponentRef, type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { Platform, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { InertView } from '@/components/display/InertView';
import { device } from '@/platform/device';

/** The frame of the menu: it takes the focus while it is open, and the back key closes it. */
export function DrawerPanel({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  const isOpen = useDrawerStatus() === 'open';
  const { top, bottom, left } = useSafeAreaInsets();
  const panel = useFocusWhile(isOpen);
  const close = useEffectEvent(onClose);

  useEffect(() => {
    if (!isOpen) return;
    return device.onBack(() => {
      close();
      return true;
    });
  }, [isOpen]);

  return (
    <InertView isInert={!isOpen} style={styles.panel}>
      <View ref={panel} role="navigation" aria-label="Menu" tabIndex={-1} style={styles.panel}>
        <ScrollView
          contentContainerStyle={[
            styles.content,
            { paddingTop: top + 24, paddingBottom: bottom + 24, paddingLeft: left + 16 },
          ]}
        >
          {children}
        </ScrollView>
      </View>
    </InertView>
  );
}

/** In the browser: focuses the element while `isWanted` is true, then the one that had the focus before. */
function useFocusWhile(isWanted: boolean) {
  const element = useRef<ComponentRef<typeof View>>(null);
  const before = useRef<HTMLElement | null>(null);
  // in a layout effect: the page beside the menu loses the focus right after it
  useLayoutEffect(() => {
    if (isWanted && isWeb) before.current = document.activeElement as HTMLElement | null;
  }, [isWanted]);
  useEffect(() => {
    if (!isWeb) return;
    if (isWanted) element.current?.focus();
    else before.current?.focus({ preventScroll: true });
  }, [isWanted]);
  return element;
}

const isWeb = Platform.OS === 'web';

const styles = StyleSheet.create({
  panel: { flex: 1 },
  content: { flexGrow: 1, paddingHorizontal: 16 },
});
