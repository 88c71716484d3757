import type { ComponentProps } from 'react';
import Svg, { Path } from 'react-native-svg';
import { siteColors } from '@/styles/appColors';

type SvgProps = ComponentProps<typeof Svg>;

const AppointmentIcon = ({ shape, fill, ...rest }: SvgProps & { shape: string }) => (
  <Svg width={20} height={20} viewBox="0 0 20 20" {...rest}>
    <Path d={shape} fill={fill} fillRule="evenodd" />
  </Svg>
);

const shapes = {
  house: 'M10 1.8l8.6 7.6-1.2 1.4-.9-.8v7.5H11.8v-5.2H8.2v5.2H3.5V10l-.9.8-1.2-1.4z',
  cards:
    'M10 1.6l8.6 4.3L10 10.2 1.4 5.9zM3.4 8.9L10 12.2l6.6-3.3 2 1L10 14.2 1.4 9.9zM3.4 12.9l6.6 3.3 6.6-3.3 2 1L10 18.2l-8.6-4.3z',
  calendar:
    'M5.2 1.5h1.8V3h6V1.5h1.8V3h1.7c.8 0 1.5.7 1.5 1.5v12.3c0 .8-.7 1.5-1.5 1.5h-13c-.8 0-1.5-.7-1.5-1.5V4.5C2 3.7 2.7 3 3.5 3h1.7zM3.8 7.6v8.9h12.4V7.6zM5.6 9.4h2.6V12H5.6zm4.1 0h2.6V12H9.7z',
};

/** The kinds of appointments that a user can create, drawn beside the words. */
export const HomeSvg = (props: SvgProps) => (
  <AppointmentIcon shape={shapes.house} fill={siteColors.calendarHighLightDarkBlue} {...props} />
);
export const AncillaryServicesSvg = (props: SvgProps) => (
  <AppointmentIcon shape={shapes.cards} fill={siteColors.green900} {...props} />
);
export const CalendarSvg = (props: SvgProps) => (
  <AppointmentIcon shape={shapes.calendar} fill={siteColors.yellow800} {...props} />
);
