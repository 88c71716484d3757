/*
 * Puts an icon beside a label in one pressable row at least 48 high, with `name` serving as both
 * the visible text and the accessible name. The icon is a plus unless another is given. The
 * caller's `style` is applied after the row's own, so it can override the padding or height.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { IconName } from '@/styles/glyphs';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from './Touchable';

interface LinkButtonProps {
  name: string;
  icon?: IconName;
  onPress(): void;
  style?: StyleProp<ViewStyle>;
}

/** An icon and a label in the accent colour, as under a list that can be added to. */
export const LinkButton = ({
  name,
  icon = 'MaterialIcons/add-circle-outline',
  onPress,
  style,
}: LinkButtonProps) => (
  <Touchable aria-label={name} onPress={onPress} style={[styles.button, style]}>
    <Icon name={icon} size={22} color={Theme.SECONDARY_BLUE} />
    <PlainText style={styles.name}>{name}</PlainText>
  </Touchable>
);

const styles = StyleSheet.create({
  button: { minHeight: 48, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.SECONDARY_BLUE },
});
