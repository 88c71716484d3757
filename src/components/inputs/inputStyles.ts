import { useState } from 'react';
import { StyleSheet, type ViewStyle } from 'react-native';
import { siteColors } from '@/styles/appColors';
import { fontNames } from '@/styles/fontNames';

/** The focus is shown by the box around a field (`focusedBox`), so the field itself has no outline (`bare`). */
export const inputStyles = StyleSheet.create({
  box: { borderWidth: 1, borderColor: siteColors.lighterGrey, borderRadius: 8 },
  focusedBox: {
    borderColor: siteColors.blue500,
    outlineColor: siteColors.blue500,
    outlineStyle: 'solid',
    outlineWidth: 1,
  },
  bare: {
    outlineStyle: 'solid',
    outlineWidth: 0,
    padding: 0,
    margin: 0,
    backgroundColor: siteColors.transparent,
  },
  value: { color: siteColors.black, fontWeight: '600', fontSize: 16, fontFamily: fontNames.regular },
});

interface FieldFocus {
  isFocused: boolean;
  boxStyle: ViewStyle | false;
  onFocus(): void;
  onBlur(): void;
}

export function useFieldFocus(): FieldFocus {
  const [isFocused, setFocused] = useState(false);
  return {
    isFocused,
    boxStyle: isFocused && inputStyles.focusedBox,
    onFocus: () => setFocused(true),
    onBlur: () => setFocused(false),
  };
}
