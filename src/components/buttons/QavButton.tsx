import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { type ButtonProps, FilledButton } from './FilledButton';

interface QavButtonProps extends ButtonProps {
  children?: ReactNode;
}

/** A button 50 points high and as wide as 60 % of its place. */
export const QavButton = ({ buttonStyle, ...rest }: QavButtonProps) => (
  <FilledButton
    {...rest}
    areaStyle={styles.area}
    buttonStyle={[styles.body, buttonStyle]}
    pressedOpacity={0.5}
  />
);

const styles = StyleSheet.create({
  area: { width: '100%' },
  body: { height: 50, width: '60%' },
});
