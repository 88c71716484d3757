/*
 * Centres an icon in a round 44 by 44 area, so `size` changes the drawing but not the area that
 * can be hit. `disabled` stays in `rest`: it both reaches `Touchable` and fades the button to 0.4.
 * The caller's `style` comes last and wins.
 */
import { StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/styles/glyphs';
import { Theme } from '../../Assets/theme';
import { Touchable, type TouchableProps } from './Touchable';

interface IconButtonProps extends Omit<TouchableProps, 'children'> {
  icon: IconName;
  /** What screen readers call it. */
  label: string;
  size?: number;
  color?: string;
}

/** An icon in a touch area that a finger can hit. */
export const IconButton = ({
  icon,
  label,
  size = 22,
  color = Theme.PRIMARY_GREY,
  style,
  ...rest
}: IconButtonProps) => (
  <Touchable {...rest} aria-label={label} style={[styles.area, rest.disabled && styles.disabled, style]}>
    <Icon name={icon} size={size} color={color} />
  </Touchable>
);

const styles = StyleSheet.create({
  area: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.4 },
});
