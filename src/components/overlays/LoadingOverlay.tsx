import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { siteColors } from '@/styles/appColors';
import { Overlay } from './Overlay';

/** Covers the screen and takes every touch while something loads. */
export const LoadingOverlay = ({ loading }: { loading: boolean }) => (
  <Overlay visible={loading} aria-label="Loading">
    <View style={styles.backdrop}>
      <View style={styles.box}>
        <ActivityIndicator aria-label="Loading" animating size="large" color={siteColors.blue500} />
      </View>
    </View>
  </Overlay>
);

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: siteColors.overlayBackgroundColor,
  },
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 100,
    height: 100,
    borderRadius: 10,
    backgroundColor: siteColors.white,
  },
});
