import { View } from 'react-native';
import { SvgXml } from 'react-native-svg';

interface SvgIconProps {
  /** An SVG document, such as an entry of `svgIcons`. */
  xml: string;
  /** Without them the drawing has its own size. */
  width?: number;
  height?: number;
}

/** Draws an SVG document beside a text or inside a button, which carry the name. */
export function SvgIcon({ xml, width, height }: SvgIconProps) {
  return (
    <View aria-hidden style={{ alignSelf: 'center' }}>
      <SvgXml xml={xml} {...(width && { width })} {...(height && { height })} />
    </View>
  );
}
