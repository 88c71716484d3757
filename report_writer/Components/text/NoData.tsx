/*
 * Draws the message that stands in for missing content, either as a single centred line or as a
 * block of paragraphs with an optional second text.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';

/**
 * Used only where `textValue` is left out or undefined. A null given to `NoData`, or an empty
 * string, is passed on as it is and does not bring this text back.
 */
const NOTHING = 'No Data Found';

/** One line in the middle of the free room. */
export const NoData = ({ textValue = NOTHING }: { textValue?: string | null }) => (
  <View style={styles.middle}>
    <PlainText style={styles.line}>{textValue}</PlainText>
  </View>
);

interface NoDataWithDescriptionProps {
  textValue?: string;
  /**
   * When empty, its paragraph is not drawn at all, so no blank margin remains.
   */
  subText?: string;
  /** In place of the block's own style. */
  ParentStyles?: StyleProp<ViewStyle>;
}

export const NoDataWithDescription = ({
  textValue = NOTHING,
  subText,
  ParentStyles,
}: NoDataWithDescriptionProps) => (
  <View style={ParentStyles ?? styles.block}>
    <PlainText style={styles.paragraph}>{textValue}</PlainText>
    {subText ? <PlainText style={styles.paragraph}>{subText}</PlainText> : null}
  </View>
);

const styles = StyleSheet.create({
  middle: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  line: { fontFamily: Fonts.SemiBold, fontSize: 15, textAlign: 'center', color: Theme.DARKEST_GREY },
  block: { flexGrow: 1, marginTop: 20, marginHorizontal: 15 },
  paragraph: { marginBottom: 20, fontSize: 16, color: Theme.BLACK },
});
