import { type ComponentType, type PropsWithChildren, type ReactNode, useSyncExternalStore } from 'react';
import { Modal, ScrollView, StyleSheet, View } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';
import { systemScreens } from '@/platform/systemScreens';

interface TopLayerProps {
  /** Screen readers see nothing else meanwhile. */
  isModal?: boolean;
  children: ReactNode;
}

// `Modal` wraps its content in this, too: a list inside must not take one outside for its parent.
const { Context: OwnLists } = Modal as unknown as { Context: ComponentType<PropsWithChildren> };

/** For iOS: a place above every screen and every layer opened before. */
export function TopLayer({ isModal = false, children }: TopLayerProps) {
  // react-native-screens would bring the layer to the front again, above a photo picker or browser
  const isCovered = useSyncExternalStore(systemScreens.watch, systemScreens.areOpen);
  const forScreenReaders: object = { unstable_accessibilityContainerViewIsModal: isModal && !isCovered };
  return (
    <FullWindowOverlay {...forScreenReaders}>
      <OwnLists>
        <ScrollView.Context value={null}>
          <View
            aria-hidden={isCovered}
            style={[StyleSheet.absoluteFill, styles.layer, isCovered && styles.hidden]}
          >
            {children}
          </View>
        </ScrollView.Context>
      </OwnLists>
    </FullWindowOverlay>
  );
}

const styles = StyleSheet.create({
  layer: { flexDirection: 'row', pointerEvents: 'box-none' },
  // `display: 'none'` would take the native views apart, and a text editor's page would begin afresh
  hidden: { opacity: 0, pointerEvents: 'none' },
});
