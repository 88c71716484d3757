import { Platform, Text, type TextProps } from 'react-native';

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

/** The ground under every text: it keeps its size whatever text size the device is set to. */
export const PlainText = ({ onPress, ...rest }: PlainTextProps) => (
  <Text {...(onPress && { ...asLink(onPress), onPress })} {...rest} allowFontScaling={false} />
);
