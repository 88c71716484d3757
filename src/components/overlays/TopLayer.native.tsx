import type { ReactNode } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';

/** A place above every screen, on iOS also above every open sheet. */
export const TopLayer = ({ children }: { children: ReactNode }) => {
  const layer = (
    <View style={[StyleSheet.absoluteFill, { flexDirection: 'row', pointerEvents: 'box-none' }]}>
      {children}
    </View>
  );
  return Platform.OS === 'ios' ? <FullWindowOverlay>{layer}</FullWindowOverlay> : layer;
};
