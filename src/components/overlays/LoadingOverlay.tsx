import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { siteColors } from '@/styles/appColors';
import { Overlay } from './Overlay';

/** A load that is over sooner would only make the screen flash. */
const SHOWS_AFTER_MS = 200;

/** Takes every touch while something loads, and covers the screen when that takes a while. */
export const LoadingOverlay = ({ loading }: { loading: boolean }) => (
  <Overlay visible={loading} aria-label="Loading">
    <DelayedSpinner />
  </Overlay>
);

function DelayedSpinner() {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setShown(true), SHOWS_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  if (!isShown) return null;
  return (
    <View style={styles.backdrop}>
      <View style={styles.box}>
        <Spinner aria-label="Loading" animating size="large" color={siteColors.blue500} />
      </View>
    </View>
  );
}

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
