import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import type { TextType } from '@/components/inputs/typedText';
import { QavText } from '@/components/text/QavText';
import { siteColors } from '@/styles/appColors';

interface QAVChipProps {
  text: string;
  textType?: TextType;
  chipStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  /** Stands before the text. */
  icon?: ReactNode;
}

/** A small label with rounded ends. */
export const QAVChip = ({ text, textType, chipStyle, textStyle, icon }: QAVChipProps) => (
  <View style={[styles.chip, chipStyle]}>
    {icon}
    <QavText type={textType} selectable={false} numberOflines={1} style={[styles.text, textStyle]}>
      {text}
    </QavText>
  </View>
);

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    gap: 6,
    minHeight: 32,
    paddingHorizontal: 12,
    borderRadius: 16,
    backgroundColor: siteColors.lightGrey,
  },
  text: { flexShrink: 1 },
});
