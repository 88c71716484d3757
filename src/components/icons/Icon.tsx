import type { StyleProp, TextStyle } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { siteColors } from '@/styles/appColors';
import { findGlyph, type IconName } from '@/styles/glyphs';

interface IconProps {
  name: IconName;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
}

/** An icon beside a text or inside a button. Screen readers skip it: the text or the button's label names it. */
export function Icon({ name, size = 24, color = siteColors.darkerGrey, style }: IconProps) {
  const { fontFamily, character } = findGlyph(name);
  return (
    <PlainText
      aria-hidden
      selectable={false}
      style={[{ fontSize: size, lineHeight: size, color }, style, { fontFamily, fontWeight: 'normal' }]}
    >
      {character}
    </PlainText>
  );
}
