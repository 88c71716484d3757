import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { QavText } from '@/components/text/QavText';
import { BODY_BOLD } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

/** A pill around a short text. */
export const Bubble = ({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) => (
  <View style={[styles.bubble, style]}>{children}</View>
);

interface FastSearchBubbleProps {
  text: string;
  selected?: boolean;
  onPress: () => void;
}

/** One of the filters above a list. */
export const FastSearchBubble = ({ text, selected = false, onPress }: FastSearchBubbleProps) => (
  <PressableChoice role="radio" aria-checked={selected} onPress={onPress}>
    <Bubble style={[styles.filter, selected && styles.selected]}>
      <QavText
        type={BODY_BOLD}
        selectable={false}
        style={{ color: selected ? siteColors.white : siteColors.blue500 }}
      >
        {text}
      </QavText>
    </Bubble>
  </PressableChoice>
);

const styles = StyleSheet.create({
  bubble: {
    alignItems: 'center',
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderRadius: 100,
    backgroundColor: siteColors.white,
  },
  filter: { borderWidth: 1, borderColor: siteColors.darkBlue },
  selected: { backgroundColor: siteColors.blue500 },
});
