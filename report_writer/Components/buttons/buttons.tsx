/*
 * Builds the filled, outlined and bare buttons from one private `Button`, so that they share size,
 * colours and the handling of `loading` and `disabled`. The exported wrappers only fix `kind`.
 * `ButtonRow` reaches the buttons inside it through a context instead of props, and they then
 * trade their outer margin for an equal share of the row.
 */
import { createContext, memo, type ReactNode, use } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { IconName } from '@/styles/glyphs';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from './Touchable';

interface ButtonProps {
  /** Shown in capitals. */
  name: string;
  onItemClick?: () => void;
  icon?: IconName;
  iconSize?: number;
  /** In place of the accent colour, such as red for a deletion. */
  color?: string;
  /** A spinner takes the label's place and presses are ignored. */
  loading?: boolean;
  disabled?: boolean;
  customStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/**
 * False outside a `ButtonRow`. A context also reaches buttons that are nested deeper in the row's
 * children or wrapped in other components.
 */
const IsInRow = createContext(false);

/**
 * `customStyle` stands last in the style list, so it overrides the border, the fill and the row
 * layout. The accessible name stays `name` while the spinner hides the label.
 */
function Button({
  kind,
  name,
  onItemClick,
  icon,
  iconSize = 20,
  color = Theme.SECONDARY_BLUE,
  loading = false,
  disabled = false,
  customStyle,
  textStyle,
}: ButtonProps & { kind: 'filled' | 'outlined' | 'bare' }) {
  const isInRow = use(IsInRow);
  // Only `disabled` turns the button grey; one that is `loading` ignores presses too but keeps its
  // colour. For a red button, `accent` is red: the filled kind has a red ground with white ink,
  // the other two have red ink.
  const accent = disabled ? Theme.grey_2 : color;
  const ink = kind === 'filled' ? Theme.White : accent;
  return (
    <Touchable
      aria-label={name}
      aria-busy={loading}
      disabled={disabled || loading}
      onPress={onItemClick}
      style={[
        styles.button,
        kind !== 'bare' && { borderWidth: 1, borderColor: accent },
        kind === 'filled' && { backgroundColor: accent },
        isInRow && styles.inRow,
        customStyle,
      ]}
    >
      {icon && <Icon name={icon} size={iconSize} color={ink} />}
      {loading ? (
        <Spinner aria-label={name} color={ink} />
      ) : (
        <PlainText style={[styles.label, kind === 'bare' && styles.bareLabel, { color: ink }, textStyle]}>
          {name}
        </PlainText>
      )}
    </Touchable>
  );
}

/** The filled button: a dialog's main action. */
export const PlainColorButton = memo((props: ButtonProps) => <Button {...props} kind="filled" />);

/** The outlined button. */
export const AddButton = (props: ButtonProps) => <Button {...props} kind="outlined" />;

/** The label alone. */
export const BorderLessButton = (props: ButtonProps) => <Button {...props} kind="bare" />;

/** Buttons side by side, equally wide. */
export const ButtonRow = ({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) => (
  <View style={[styles.row, style]}>
    <IsInRow value>{children}</IsInRow>
  </View>
);

/**
 * `inRow` has to undo the margin of 15 from `button`, as the row brings its own margin and gap.
 * `flex: 1` makes the widths equal whatever the labels' lengths.
 */
const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    margin: 15,
    paddingHorizontal: 14,
    paddingVertical: 4,
    borderRadius: 3,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  label: {
    flexShrink: 1,
    fontFamily: Fonts.Bold,
    fontSize: 14,
    letterSpacing: 0.4,
    textAlign: 'center',
    textTransform: 'uppercase',
  },
  bareLabel: { fontFamily: Fonts.SemiBold, fontSize: 16 },
  row: { flexDirection: 'row', gap: 12, margin: 15 },
  inRow: { flex: 1, margin: 0 },
});
