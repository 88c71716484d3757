/*
 * Draws the chosen items in a list's field, either as chips or as plain text. A chip derives its
 * text and mark colours from one optional `color`, with the help of `inkOn` and `darkenHexColor`.
 * Nothing is stored here: a press on the mark only calls `onRemove`, and the owner has to change
 * the selection.
 */
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { IconButton } from '../buttons/IconButton';
import { darkenHexColor, inkOn } from './colors';

interface ChipProps {
  text: string;
  /**
   * Expected in hex digits, since the colour helpers do not know names: they read "red" as 0,
   * which is black.
   */
  color?: string;
  isOutlined?: boolean;
  disabled?: boolean;
  /** Without it the chip has no close mark. */
  onRemove?: () => void;
}

/** A chosen item in a list's field. Only its close mark takes a press. */
export function Chip({ text, color, isOutlined = false, disabled, onRemove }: ChipProps) {
  // The order matters: disabled wins over outlined, and outlined over `color`. "#E30303" has a
  // brightness of about 70, not above 170, so its text is white.
  const ink = disabled
    ? Theme.DISABLED
    : isOutlined
      ? Theme.SECONDARY_BLUE
      : color
        ? inkOn(color)
        : Theme.BLACK;
  // The mark gets its own ink because darkening can cross the limit: on "#CCCCCC" (204) the text
  // is black, but the mark becomes "#999999" (153) and its cross white. Without `color` the mark
  // has no background and takes the chip's ink.
  const markColor = color && darkenHexColor(color, 20);
  return (
    <View
      style={[
        styles.chip,
        isOutlined ? styles.outlined : { backgroundColor: color ?? Theme.BLACK_80 },
        onRemove && styles.withMark,
      ]}
    >
      <PlainText numberOfLines={1} style={[styles.text, { color: ink }]}>
        {text}
      </PlainText>
      {onRemove && (
        <IconButton
          icon="MaterialIcons/close"
          label={`Remove ${text}`}
          size={15}
          color={markColor ? inkOn(markColor) : ink}
          hitSlop={10}
          disabled={disabled}
          onPress={onRemove}
          style={[styles.mark, { backgroundColor: markColor }]}
        />
      )}
    </View>
  );
}

/** The one choice of a field, as plain text. */
export const ChosenText = ({ text, disabled }: Pick<ChipProps, 'text' | 'disabled'>) => (
  <PlainText aria-hidden numberOfLines={1} style={[styles.chosen, disabled && { color: Theme.DISABLED }]}>
    {text}
  </PlainText>
);

/**
 * `withMark` comes last in the chip's style array, so its right padding of 4 replaces the 11.
 */
const styles = StyleSheet.create({
  chip: {
    maxWidth: '100%',
    height: 28,
    paddingHorizontal: 11,
    borderRadius: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    pointerEvents: 'box-none',
  },
  outlined: { borderWidth: 1, borderRadius: 4, borderColor: Theme.SECONDARY_BLUE },
  withMark: { paddingRight: 4 },
  text: { flexShrink: 1, fontFamily: Fonts.Bold, fontSize: 14, pointerEvents: 'none' },
  mark: { width: 20, height: 20 },
  chosen: { flex: 1, fontSize: 16, color: Theme.BLACK, pointerEvents: 'none' },
});
