/*
 * Draws two kinds of heading: a large one that can also be pressed, and a small uppercase one. The
 * caller's styles come last in each style array, so they override the built-in ones property by
 * property.
 */
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';

interface TitleProps {
  name: string;
  numberOfLines?: number;
  /**
   * With it the text can be pressed and gives up its heading role; without it the text is
   * announced as a heading.
   */
  onPressText?: () => void;
  customStyle?: StyleProp<ViewStyle>;
  customTextStyle?: StyleProp<TextStyle>;
}

export const Title = ({ name, numberOfLines, onPressText, customStyle, customTextStyle }: TitleProps) => (
  <View style={[styles.row, customStyle]}>
    <PlainText
      {...(onPressText ? { onPress: onPressText } : { role: 'heading' })}
      numberOfLines={numberOfLines}
      style={[styles.title, customTextStyle]}
    >
      {name}
    </PlainText>
  </View>
);

interface TitleSingleProps {
  name: string;
  /**
   * Goes to the view around the text, so margins belong here; font and colour belong in
   * `textCustomStyle`.
   */
  customStyle?: StyleProp<ViewStyle>;
  textCustomStyle?: StyleProp<TextStyle>;
}

/** The small heading of a section. */
export const TitleSingle = ({ name, customStyle, textCustomStyle }: TitleSingleProps) => (
  <View style={[styles.section, customStyle]}>
    <PlainText role="heading" style={[styles.sectionName, textCustomStyle]}>
      {name}
    </PlainText>
  </View>
);

const styles = StyleSheet.create({
  row: { marginHorizontal: 16, marginTop: 30, marginBottom: 15, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, fontFamily: Fonts.SemiBold, fontSize: 20, color: Theme.BLACK },
  section: { marginHorizontal: 16, marginVertical: 10 },
  sectionName: {
    fontFamily: Fonts.Bold,
    fontSize: 12,
    letterSpacing: 0.5,
    textTransform: 'uppercase',
    color: Theme.DISABLED,
  },
});
