/*
 * Two separators: a hairline with vertical margins that `customStyle` can override, and a fixed
 * band 8 high without margins.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Theme } from '../../Assets/theme';

interface DividerProps {
  customStyle?: StyleProp<ViewStyle>;
}

export const Divider = ({ customStyle }: DividerProps) => <View style={[styles.rule, customStyle]} />;

export const DividerMediumThick = () => <View style={styles.band} />;

const styles = StyleSheet.create({
  rule: { height: 1, marginVertical: 15, backgroundColor: Theme.LIGHT_GREY },
  band: { height: 8, backgroundColor: Theme.DIVIDER },
});
