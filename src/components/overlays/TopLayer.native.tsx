import { type ComponentType, type PropsWithChildren, type ReactNode, useSyncExternalStore } from 'react';
import { Modal, ScrollView, StyleSheet, View } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';
import { systemScreens } from '@/platform/systemScreens';

interface TopLayerProps {
  /** Screen readers then see nothing behind it. */
  isModal?: boolean;
  children: ReactNode;
}

// `Modal` does the same with its content: a list inside must not take a list of the page for its parent.
const { Context: OwnLists } = Modal as unknown as { Context: ComponentType<PropsWithChildren> };

/** Draws its children above every screen and every layer opened before. Used on iOS. */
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
  // `display: 'none'` would remove the native views, and a text editor's web page would load again.
  hidden: { opacity: 0, pointerEvents: 'none' },
});
