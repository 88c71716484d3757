/*
 * Draws a dashed tile with an icon and a label, and calls `onItemClick` when pressed; it keeps no
 * state.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';

interface AddMediaProps {
  /**
   * The default applies only when the name is left out. An empty name shows no text, but the
   * accessible label still falls back to "Add media".
   */
  name?: string;
  onItemClick: () => void;
  /**
   * Applied after the tile's own style, so it can replace the size of 128 by 90.
   */
  customStyle?: StyleProp<ViewStyle>;
}

/** The dashed tile in the place of a photo that is still to be taken. */
export const AddMedia = ({ name = 'Add media', onItemClick, customStyle }: AddMediaProps) => (
  <Touchable aria-label={name || 'Add media'} onPress={onItemClick} style={[styles.tile, customStyle]}>
    <Icon name="MaterialIcons/add-circle-outline" color={Theme.SECONDARY_BLUE} />
    <PlainText style={styles.label}>{name}</PlainText>
  </Touchable>
);

const styles = StyleSheet.create({
  tile: {
    width: 128,
    height: 90,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1,
    borderRadius: 4,
    borderStyle: 'dashed',
    borderColor: Theme.SECONDARY_BLUE,
  },
  label: { fontSize: 14, textAlign: 'center', color: Theme.SECONDARY_BLUE },
});
