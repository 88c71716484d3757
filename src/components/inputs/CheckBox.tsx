import type { ReactNode } from 'react';
import { type KeyDownEvent, Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { siteColors } from '@/styles/appColors';

interface CheckBoxProps {
  /** What screen readers call it. */
  label: string;
  isChecked: boolean;
  onChange: (isChecked: boolean) => void;
  isDisabled?: boolean;
  /** Drawn beside the box; a tap on it counts too. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

export function CheckBox({ label, isChecked, onChange, isDisabled, children, style }: CheckBoxProps) {
  // In the browser a Pressable answers the space bar only as a button.
  const toggleBySpace = (event: KeyDownEvent) => {
    if (event.nativeEvent.key !== ' ' || isDisabled) return;
    event.preventDefault();
    onChange(!isChecked);
  };
  return (
    <Pressable
      role="checkbox"
      aria-label={label}
      aria-checked={isChecked}
      disabled={isDisabled}
      onPress={() => onChange(!isChecked)}
      onKeyDown={toggleBySpace}
      style={[styles.row, isDisabled && styles.disabled, style]}
    >
      <Icon
        name={isChecked ? 'MaterialIcons/check-box' : 'MaterialIcons/check-box-outline-blank'}
        color={isChecked ? siteColors.blue500 : siteColors.darkGrey}
      />
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, minWidth: 40, minHeight: 44 },
  disabled: { opacity: 0.5 },
});
