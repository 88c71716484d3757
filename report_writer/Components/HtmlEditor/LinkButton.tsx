/*
 * Draws a pressable row of an icon and a name, with the name also serving as its accessibility
 * label and a plus sign in a circle as the default icon.
 */
import { StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { IconName } from '@/styles/glyphs';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';

interface LinkButtonProps {
  name: string;
  icon?: IconName;
  onPress(): void;
}

export const LinkButton = ({ name, icon = 'MaterialIcons/add-circle-outline', onPress }: LinkButtonProps) => (
  <Touchable aria-label={name} onPress={onPress} style={styles.button}>
    <Icon name={icon} size={20} color={Theme.SECONDARY_BLUE} />
    <PlainText style={styles.name}>{name}</PlainText>
  </Touchable>
);

/**
 * The minimum height of 44 keeps the row easy to hit, although its icon is only 20 high.
 */
const styles = StyleSheet.create({
  button: { minHeight: 44, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { fontFamily: Fonts.SemiBold, fontSize: 15, color: Theme.SECONDARY_BLUE },
});
