import { View } from 'react-native';
import { SvgXml } from 'react-native-svg';

interface SvgIconProps {
  /** An SVG document, such as an entry of `svgIcons`. */
  xml: string;
  /** Without them the drawing has its own size. */
  width?: number;
  height?: number;
}

/** Draws an SVG document. Like `Icon`, it is skipped by screen readers. */
export function SvgIcon({ xml, width, height }: SvgIconProps) {
  return (
    <View aria-hidden style={{ alignSelf: 'center' }}>
      <SvgXml xml={xml} {...(width && { width })} {...(height && { height })} />
    </View>
  );
}
