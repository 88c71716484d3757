import type { ComponentProps } from 'react';
import Svg, { Path } from 'react-native-svg';
import { siteColors } from '@/styles/appColors';

/** A disc with the check mark cut out of it. */
export const CheckCircleSvg = ({
  width = 20,
  height = 20,
  fill = siteColors.darkerGreen,
  ...rest
}: ComponentProps<typeof Svg>) => (
  <Svg width={width} height={height} viewBox="0 0 20 20" fill="none" {...rest}>
    <Path
      d="M10 1.67a8.33 8.33 0 1 1 0 16.66 8.33 8.33 0 0 1 0-16.66zM5.2 10.4l3.5 3.5 6.3-6.3-1.2-1.2-5.1 5.1-2.3-2.3z"
      fill={fill}
      fillRule="evenodd"
    />
  </Svg>
);
