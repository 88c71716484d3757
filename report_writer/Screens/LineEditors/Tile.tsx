/*
 * Draws one entry as a bordered row of drag handle, name and remove button. It keeps no state: the
 * handle is handed in, and taps are reported through callbacks. Passing an edit callback both
 * turns the name into a button and enlarges its text.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { IconButton } from '../../Components/buttons/IconButton';
import { Touchable } from '../../Components/buttons/Touchable';

interface TileProps {
  name: string;
  handle: ReactNode;
  /** Without it the text is no button. */
  onEdit?: () => void;
  /**
   * Called on the tap itself, so a caller that wants a confirmation has to ask for it.
   */
  onRemove: () => void;
}

/** An entry of a list that is being edited. Handle and mark are narrow, since a phone shows up to three abreast. */
export function Tile({ name, handle, onEdit, onRemove }: TileProps) {
  // Shared by both branches below, so the two-line limit holds with and without the button.
  const text = (
    <PlainText numberOfLines={2} style={[styles.name, onEdit && styles.larger]}>
      {name}
    </PlainText>
  );
  return (
    <View style={styles.tile}>
      <View style={styles.handle}>{handle}</View>
      {onEdit ? (
        <Touchable aria-label={`Edit ${name}`} onPress={onEdit} style={styles.middle}>
          {text}
        </Touchable>
      ) : (
        <View style={styles.middle}>{text}</View>
      )}
      <IconButton
        icon="MaterialIcons/remove-circle-outline"
        label={`Remove ${name}`}
        size={20}
        color={Theme.ERROR_RED}
        onPress={onRemove}
        style={styles.remove}
      />
    </View>
  );
}

/**
 * The handle's negative margins take 22 off the width it uses in the row, and its zIndex keeps it
 * above the text it then overlaps.
 */
const styles = StyleSheet.create({
  tile: {
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Theme.LIGHT_GREY,
    backgroundColor: Theme.White,
  },
  handle: { marginHorizontal: -11, zIndex: 1 },
  middle: { flex: 1, alignSelf: 'stretch', justifyContent: 'center' },
  name: { fontFamily: Fonts.SemiBold, fontSize: 13, color: Theme.BLACK },
  larger: { marginLeft: 4, fontSize: 15 },
  remove: { width: 28 },
});
