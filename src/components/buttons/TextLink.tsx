import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { siteColors } from '@/styles/appColors';

interface TextLinkProps {
  text: string;
  onPress: () => void;
  /** Drawn before the text. */
  icon?: ReactNode;
}

/** A button that looks like a link, as wide as its text. */
export const TextLink = ({ text, onPress, icon }: TextLinkProps) => (
  <Pressable
    role="button"
    onPress={onPress}
    style={({ pressed }) => [styles.link, pressed && styles.pressed]}
  >
    {icon}
    <PlainText selectable={false} style={styles.text}>
      {text}
    </PlainText>
  </Pressable>
);

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', minHeight: 40 },
  pressed: { opacity: 0.5 },
  text: { flexShrink: 1, color: siteColors.blue500, fontSize: 16, fontWeight: '600' },
});
