/*
 * Draws one row of a menu: a pressable icon and label that fill the width, and optionally a
 * control at the end. `color` tints icon and label alike, and without `onPress` the label is
 * disabled. With a control in `children`, the label leaves the accessibility tree and the tab
 * order but still takes touches, so `onPress` should do the same as the control.
 */
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { IconName } from '@/styles/glyphs';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';

interface MenuRowProps {
  icon: IconName;
  text: string;
  color?: string;
  onPress?: () => void;
  /** A switch at the row's end. Keyboard and screen reader then stop only there. */
  children?: ReactElement;
}

/** An entry of a menu sheet. */
export const MenuRow = ({ icon, text, color = Theme.DARKEST_GREY, onPress, children }: MenuRowProps) => (
  <View style={styles.row}>
    <Touchable
      {...(children ? { 'aria-hidden': true, tabIndex: -1 } : {})}
      disabled={!onPress}
      onPress={onPress}
      style={styles.label}
    >
      <Icon name={icon} size={22} color={color} />
      <PlainText style={[styles.text, { color }]}>{text}</PlainText>
    </Touchable>
    {children ? <View style={styles.end}>{children}</View> : null}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  label: {
    flex: 1,
    minHeight: 52,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
  },
  text: { flex: 1, fontSize: 16 },
  end: { marginRight: 12 },
});
