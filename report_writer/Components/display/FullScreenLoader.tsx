import { StyleSheet, View } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { Theme } from '../../Assets/theme';

/** A veil with a spinner over the whole of its parent. */
export const FullScreenLoader = () => (
  <View style={[StyleSheet.absoluteFill, styles.veil]}>
    <Spinner aria-label="Loading" size="large" color={Theme.SECONDARY_BLUE} />
  </View>
);

const styles = StyleSheet.create({
  veil: {
    zIndex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    opacity: 0.8,
    backgroundColor: Theme.White,
  },
});
