/*
 * Presets the shared add button as a small red CLEAR button with a cross, set to the right of its
 * parent. `customStyle` comes last in the style array, so a caller can override the defaults.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Theme } from '../../Assets/theme';
import { AddButton } from '../../Components/buttons/buttons';

interface ClearButtonProps {
  onPress: () => void;
  customStyle?: StyleProp<ViewStyle>;
}

export const ClearButton = ({ onPress, customStyle }: ClearButtonProps) => (
  <AddButton
    name="CLEAR"
    icon="MaterialIcons/close"
    iconSize={16}
    color={Theme.ERROR_RED}
    onItemClick={onPress}
    customStyle={[styles.button, customStyle]}
  />
);

const styles = StyleSheet.create({ button: { minHeight: 40, margin: 0, alignSelf: 'flex-end' } });
