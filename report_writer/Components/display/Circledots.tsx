import { StyleSheet, View } from 'react-native';
import { Theme } from '../../Assets/theme';

/** The dot of a colour indicator. A `thirdDot` overlaps what stands before it. */
export const Circledots = ({
  color,
  thirdDot = false,
}: {
  color: string | undefined;
  thirdDot?: boolean;
}) => <View style={[styles.dot, { backgroundColor: color, marginLeft: thirdDot ? -6 : 0 }]} />;

const styles = StyleSheet.create({
  dot: { width: 16, height: 16, margin: 0.5, borderRadius: 8, borderWidth: 1.5, borderColor: Theme.White },
});
