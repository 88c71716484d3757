import { StyleSheet } from 'react-native';
import { QAVChip } from '@/components/display/QAVChip';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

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
