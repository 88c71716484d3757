import { type StyleProp, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';

interface CheckBoxProps {
  name?: string;
  /** For screen readers, where there is no `name`. */
  'aria-label'?: string;
  /** Of a box that opens what follows it. */
  'aria-expanded'?: boolean;
  checked?: boolean;
  disabled?: boolean;
  /** Gets the opposite of `checked`. */
  onItemClick: (checked: boolean) => void;
  customStyle?: StyleProp<ViewStyle>;
  customStyleText?: StyleProp<TextStyle>;
}

/** The box alone, for a row that is pressed as a whole. */
export const CheckMark = ({ checked }: { checked: boolean }) => (
  <Icon
    name={checked ? 'Ionicons/checkbox' : 'Ionicons/square-outline'}
    color={checked ? Theme.SECONDARY_BLUE : Theme.GREY}
  />
);

export const CheckBox = ({
  name,
  checked = false,
  onItemClick,
  customStyle,
  customStyleText,
  ...rest
}: CheckBoxProps) => (
  <Touchable
    {...rest}
    role="checkbox"
    aria-checked={checked}
    onPress={() => onItemClick(!checked)}
    style={[styles.row, rest.disabled && styles.disabled, customStyle]}
  >
    <CheckMark checked={checked} />
    {name ? <PlainText style={[styles.name, customStyleText]}>{name}</PlainText> : null}
  </Touchable>
);

const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 16 },
  disabled: { opacity: 0.5 },
  name: { flexShrink: 1, fontFamily: Fonts.Regular, fontSize: 16, color: Theme.BLACK },
});
