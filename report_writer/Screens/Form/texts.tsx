/*
 * Draws the parts of a form that are only read: plain and HTML information, group headings and a
 * thin rule. They take their text from the element itself and store nothing.
 */
import { Platform, StyleSheet, View } from 'react-native';
import { HtmlText } from '@/components/text/HtmlText';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { CategoryTypes } from '../../document/categories/listing';
import { useForm, type WidgetProps } from './formContext';

/**
 * `||` and not `??`, so an empty label also gives way to the value. A value of 0 reads "0", and a
 * missing one reads as nothing.
 */
export const PlainInformation = ({ element }: WidgetProps) => (
  <PlainText style={[styles.block, styles.text]}>{element.label || String(element.value ?? '')}</PlainText>
);

export const HtmlInformation = ({ element }: WidgetProps) => (
  <View style={styles.block}>
    <HtmlText html={String(element.value ?? '')} textStyle={styles.text} boldStyle={styles.bold} />
  </View>
);

/**
 * Headings are in capitals in each category type but `Default`. Without a label nothing is drawn,
 * which spares screen readers an empty heading.
 */
export function GroupLabel({ element }: WidgetProps) {
  const isUpper = useForm().category_type !== CategoryTypes.Default;
  return element.label ? (
    <PlainText role="heading" aria-level={2} style={[styles.block, styles.group, isUpper && styles.upper]}>
      {element.label}
    </PlainText>
  ) : null;
}

export const Rule = () => <View style={styles.rule} />;

const styles = StyleSheet.create({
  block: { marginVertical: 8 },
  text: { fontSize: 16, color: Theme.DARK_BLACK },
  bold: {
    fontWeight: '100',
    borderBottomWidth: 2,
    // Phones draw no border on a text inside another.
    ...(Platform.OS !== 'web' && { textDecorationLine: 'underline' }),
  },
  group: { fontFamily: Fonts.SemiBold, fontSize: 14, lineHeight: 16, color: Theme.BLACK },
  upper: { textTransform: 'uppercase' },
  rule: { height: 1, marginVertical: 8, backgroundColor: Theme.LIGHT_GREY },
});
