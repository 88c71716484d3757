import type { ComponentProps } from 'react';
import Svg, { Path } from 'react-native-svg';
import { siteColors } from '@/styles/appColors';

/** The plus that marks an entry which can be added. */
export const AddSvg = ({ fill = siteColors.yellow800, ...rest }: ComponentProps<typeof Svg>) => (
  <Svg width={24} height={24} viewBox="0 0 24 24" {...rest}>
    <Path d="M11 19V13H5V11H11V5H13V11H19V13H13V19H11Z" fill={fill} />
  </Svg>
);
