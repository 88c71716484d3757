import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { GreyLabel } from './GreyLabel';
import { QavText } from './QavText';

interface RevampTitleAndContentProps {
  title: string;
  /** Without one nothing is drawn. */
  content?: string | number | null;
}

/** One line: what it is in a small grey chip, and its value. */
export const RevampTitleAndContent = memo(function RevampTitleAndContent({
  title,
  content,
}: RevampTitleAndContentProps) {
  if (!content) return null;
  return (
    <View style={styles.line}>
      <GreyLabel text={title} />
      <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.value}>
        {content}
      </QavText>
    </View>
  );
});

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, paddingVertical: 5 },
  // Without these a long word would push the title away.
  value: { flex: 1, minWidth: 0 },
});
