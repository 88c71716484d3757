/*
 * Draws one pressable row with an optional PDF icon, its content and a tick. It keeps no state: a
 * press only calls back, and the tick moves when the parent passes a new `selectedItem`. The row
 * reports itself as a checkbox, so its chosen state is also announced.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';

interface DropItemProps {
  /**
   * A string is drawn as the row's text. Anything else is placed as it is in a view that fills the
   * width, so it must bring its own text styles.
   */
  item: ReactNode;
  onClickSelectedItem: () => void;
  selectedItem?: boolean;
  disabled?: boolean;
  /** A template's `is_pdf_template`. */
  pdfTemplate?: number;
  /**
   * Applied before the chosen or open style, so it can change margins and size, but its border
   * colour and background are overridden.
   */
  customStyle?: StyleProp<ViewStyle>;
}

/** A row of a picker, ticked while it is chosen. */
export const DropItem = ({
  item,
  onClickSelectedItem,
  selectedItem = false,
  disabled = false,
  pdfTemplate,
  customStyle,
}: DropItemProps) => (
  <Touchable
    role="checkbox"
    aria-checked={selectedItem}
    disabled={disabled}
    onPress={onClickSelectedItem}
    style={[styles.row, customStyle, selectedItem ? styles.chosen : styles.open, disabled && styles.disabled]}
  >
    {pdfTemplate === 1 && <Icon name="MaterialIcons/picture-as-pdf" size={15} color={Theme.DARK_GREY} />}
    {typeof item === 'string' ? (
      <PlainText style={styles.text}>{item}</PlainText>
    ) : (
      <View style={styles.content}>{item}</View>
    )}
    {selectedItem && <Icon name="MaterialIcons/check" color={Theme.SECONDARY_BLUE} />}
  </Touchable>
);

/**
 * The rows share one border width, so choosing one changes its colours without moving its
 * neighbours.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 46,
    marginHorizontal: 30,
    marginVertical: 6,
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: 9,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  chosen: { borderColor: Theme.SECONDARY_BLUE, backgroundColor: Theme.LIGHT_BLUE },
  open: { borderColor: Theme.LIGHT_GREY, backgroundColor: Theme.White },
  disabled: { opacity: 0.5 },
  content: { flex: 1 },
  text: { flex: 1, fontSize: 17, color: Theme.DARKEST_GREY },
});
