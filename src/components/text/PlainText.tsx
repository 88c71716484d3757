import { createContext, use } from 'react';
import { Platform, Text, type TextProps } from 'react-native';
import { fontNames } from '@/styles/fontNames';

/** What makes a text that can be pressed known to screen readers and to the keyboard. */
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

/** The ground under every text: in the app's font, and as large as it says whatever the device is set to. */
export function PlainText({ onPress, style, ...rest }: PlainTextProps) {
  const isInside = use(IsInsideText);
  const text = (
    <Text
      {...(onPress && { ...asLink(onPress), onPress })}
      {...rest}
      allowFontScaling={false}
      // a text inside another goes on in that one's font
      style={isInside ? style : [appFont, style]}
    />
  );
  return isInside ? text : <IsInsideText value>{text}</IsInsideText>;
}
