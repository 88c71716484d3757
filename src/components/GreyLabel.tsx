import { StyleSheet } from 'react-native';
import { BODY_REGULAR } from '@/foundation/componentTypes';
import { siteColors } from '@/styles/appColors';
import { QAVChip } from './QAVChip';

/** Says what the value beside it is. */
export const GreyLabel = ({ text }: { text: string }) => (
  <QAVChip text={text} textType={BODY_REGULAR} chipStyle={styles.chip} textStyle={styles.text} />
);

const styles = StyleSheet.create({
  chip: {
    minHeight: 24,
    paddingHorizontal: 8,
    borderRadius: 5,
    backgroundColor: siteColors.greyNeutral100,
  },
  text: { lineHeight: 20, color: siteColors.darkerGrey },
});
