import { Pressable, StyleSheet, View } from 'react-native';
import { inputStyles, useFieldFocus } from '@/components/inputs/inputStyles';
import { QavInput, type QavInputProps } from '@/components/inputs/QavInput';
import { PlainText } from '@/components/text/PlainText';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { fontNames } from '@/styles/fontNames';

/** What an empty figure shows: "_ _ _ _". */
export const blanks = (count: number): string => Array(count).fill('_').join(' ');

interface FigureProps {
  title: string;
  value: string;
  placeholder: string;
}

/**
 * With `isRead` the caption is part of a button's name. An input has the title as its `aria-label`, so its caption is
 * hidden from screen readers.
 */
const Caption = ({ title, isRead }: { title: string; isRead?: boolean }) => (
  <QavText aria-hidden={!isRead} type={BODY_REGULAR} selectable={false} style={styles.caption}>
    {title}
  </QavText>
);

/** A number or a code that is typed in large letters under its caption. */
export function LargeFigure({ title, ...input }: FigureProps & QavInputProps) {
  const { isFocused, onFocus, onBlur } = useFieldFocus();
  return (
    <View>
      <Caption title={title} />
      <QavInput
        {...input}
        aria-label={title}
        returnKeyType="done"
        autoCapitalize="none"
        autoCorrect={false}
        onFocus={onFocus}
        onBlur={onBlur}
        placeholderTextColor={siteColors.lighterGrey}
        style={[inputStyles.bare, styles.figure, isFocused && styles.focused]}
      />
    </View>
  );
}

/** The same for a value that is picked from a list. */
export const LargeChoice = ({
  title,
  value,
  placeholder,
  onPress,
}: FigureProps & { onPress: () => void }) => (
  <Pressable role="button" onPress={onPress}>
    <Caption title={title} isRead />
    <PlainText
      aria-hidden={!value}
      selectable={false}
      style={[styles.figure, styles.line, !value && styles.empty]}
    >
      {value || placeholder}
    </PlainText>
  </Pressable>
);

const styles = StyleSheet.create({
  caption: { textAlign: 'center' },
  // Ten wide letters, or the highest price, fit a narrow phone.
  figure: {
    height: 68,
    marginBottom: 12,
    fontFamily: fontNames.regular,
    borderRadius: 8,
    color: siteColors.blue500,
    fontSize: 48,
    textAlign: 'center',
  },
  line: { lineHeight: 68 },
  focused: { backgroundColor: siteColors.lighterBlue },
  empty: { color: siteColors.lighterGrey },
});
