import { createContext, use } from 'react';
import { Platform, Text, type TextProps } from 'react-native';
import { fontNames } from '@/styles/fontNames';

/** Makes a text that can be pressed a link for screen readers and the keyboard. */
const asLink = (onPress: () => void) => ({
  role: 'link' as const,
  ...(Platform.OS === 'web' && {
    onKeyDown: (event: { key: string; preventDefault(): void }) => {
      if (event.key !== 'Enter') return;
      event.preventDefault();
      onPress();
    },
  }),
});

export interface PlainTextProps extends Omit<TextProps, 'onPress' | 'allowFontScaling'> {
  onPress?: () => void;
}

const IsInsideText = createContext(false);
const appFont = { fontFamily: fontNames.regular };

/** The component under every text. It uses the app's font and ignores the device's text size. */
export function PlainText({ onPress, style, ...rest }: PlainTextProps) {
  const isInside = use(IsInsideText);
  const text = (
    <Text
      {...(onPress && { ...asLink(onPress), onPress })}
      {...rest}
      allowFontScaling={false}
      // A nested text inherits the font.
      style={isInside ? style : [appFont, style]}
    />
  );
  return isInside ? text : <IsInsideText value>{text}</IsInsideText>;
}
