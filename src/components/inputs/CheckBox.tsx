import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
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
  return (
    <PressableChoice
      role="checkbox"
      aria-label={label}
      aria-checked={isChecked}
      disabled={isDisabled}
      onPress={() => onChange(!isChecked)}
      style={[styles.row, isDisabled && styles.disabled, style]}
    >
      <Icon
        name={isChecked ? 'MaterialIcons/check-box' : 'MaterialIcons/check-box-outline-blank'}
        color={isChecked ? siteColors.blue500 : siteColors.darkGrey}
      />
      {children}
    </PressableChoice>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, minWidth: 40, minHeight: 44 },
  disabled: { opacity: 0.5 },
});
