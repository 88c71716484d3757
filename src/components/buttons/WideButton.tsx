import { StyleSheet } from 'react-native';
import type { ButtonProps } from '@/components/buttons/FilledButton';
import { QavButtonWithMinimumWidth } from '@/components/buttons/QavButtonWithMinimumWidth';
import { useKeptClear } from '@/components/overlays/toastPosition';
import { SOLID } from '@/foundation/constants/componentTypes';

/** The button at the end of a form, a list or a sheet. */
export const WideButton = ({
  type = SOLID,
  buttonStyle,
  labelStyle,
  ...rest
}: ButtonProps & { text: string }) => (
  <QavButtonWithMinimumWidth
    {...rest}
    ref={useKeptClear()}
    type={type}
    buttonStyle={[styles.button, buttonStyle]}
    labelStyle={[styles.label, labelStyle]}
  />
);

const styles = StyleSheet.create({ button: { width: '100%', height: 52 }, label: { fontSize: 16 } });
