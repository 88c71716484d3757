import { StyleSheet } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

/** In place of the rows of an empty list. */
export const NothingFound = ({ text }: { text: string }) => (
  <QavText role="status" type={ORDER_DETAILS_CARD_VALUE} style={styles.text}>
    {text}
  </QavText>
);

const styles = StyleSheet.create({
  text: { padding: 32, color: siteColors.darkerGrey, textAlign: 'center' },
});
