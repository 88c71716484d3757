import type { ComponentProps } from 'react';
import Svg, { Path } from 'react-native-svg';
import { siteColors } from '@/styles/appColors';

type SvgProps = ComponentProps<typeof Svg>;

const PersonIcon = ({ shape, ...rest }: SvgProps & { shape: string }) => (
  <Svg width={24} height={24} viewBox="0 0 24 24" fill="none" {...rest}>
    <Path d={shape} fill={siteColors.darkerGrey} fillRule="evenodd" />
  </Svg>
);

const shapes = {
  Eye: 'M12 5c4.7 0 8.5 2.7 10.5 7-2 4.3-5.8 7-10.5 7S3.5 16.3 1.5 12C3.5 7.7 7.3 5 12 5zm0 1.8c-3.7 0-6.7 1.9-8.5 5.2 1.8 3.3 4.8 5.2 8.5 5.2s6.7-1.9 8.5-5.2C18.7 8.7 15.7 6.8 12 6.8zM12 8a4 4 0 1 1 0 8 4 4 0 0 1 0-8zm0 1.7a2.3 2.3 0 1 0 0 4.6 2.3 2.3 0 0 0 0-4.6z',
  Mobile:
    'M7.5 1.5h9a2 2 0 0 1 2 2v17a2 2 0 0 1-2 2h-9a2 2 0 0 1-2-2v-17a2 2 0 0 1 2-2zM7.2 6.5v11h9.6v-11zm0 12.7v1.3c0 .2.1.3.3.3h9c.2 0 .3-.1.3-.3v-1.3zm0-15.7v1.3h9.6V3.5c0-.2-.1-.3-.3-.3h-9c-.2 0-.3.1-.3.3z',
  SMS: 'M4 3h16a2 2 0 0 1 2 2v11a2 2 0 0 1-2 2H7l-5 4V5a2 2 0 0 1 2-2zm0 1.8c-.1 0-.2.1-.2.2v13.3l2.6-2.1H20c.1 0 .2-.1.2-.2V5c0-.1-.1-.2-.2-.2zM8 9.2a1.3 1.3 0 1 1 0 2.6 1.3 1.3 0 0 1 0-2.6zm4 0a1.3 1.3 0 1 1 0 2.6 1.3 1.3 0 0 1 0-2.6zm4 0a1.3 1.3 0 1 1 0 2.6 1.3 1.3 0 0 1 0-2.6z',
  EmailIcon:
    'M4 4.5h16a2 2 0 0 1 2 2v11a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2v-11a2 2 0 0 1 2-2zm-.2 3.9v9.1c0 .1.1.2.2.2h16c.1 0 .2-.1.2-.2V8.4L12 13.7zM4.3 6.3L12 11.5l7.7-5.2z',
  Edit: 'M3 21v-4.5L16.2 3.3a1.9 1.9 0 0 1 2.7 0l1.8 1.8a1.9 1.9 0 0 1 0 2.7L7.5 21zm1.8-1.8h2l9.7-9.7-2-2-9.7 9.7zM15.8 6.2l2 2 1.6-1.6-2-2z',
  Copy: 'M9 2h10a2 2 0 0 1 2 2v12a2 2 0 0 1-2 2H9a2 2 0 0 1-2-2V4a2 2 0 0 1 2-2zm-.2 1.8v12.4h10.4V3.8zM3 6h1.8v14.2H17V22H5a2 2 0 0 1-2-2z',
  OpenNew:
    'M5 3h7v1.8H4.8v14.4h14.4V12H21v7a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2zm9 0h7v7h-1.8V6.1l-9.5 9.5-1.3-1.3 9.5-9.5H14z',
  File: 'M6 2h8l6 6v12a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V4a2 2 0 0 1 2-2zm-.2 1.8v16.4h12.4V9H13V3.8zM11.1 11h1.8v2.6h2.6v1.8h-2.6V18h-1.8v-2.6H8.5v-1.8h2.6z',
};

/** What can be done with a person, drawn beside the words. */
export const Eye = (props: SvgProps) => <PersonIcon shape={shapes.Eye} {...props} />;
export const Mobile = (props: SvgProps) => <PersonIcon shape={shapes.Mobile} {...props} />;
export const SMS = (props: SvgProps) => <PersonIcon shape={shapes.SMS} {...props} />;
export const EmailIcon = (props: SvgProps) => <PersonIcon shape={shapes.EmailIcon} {...props} />;
export const Edit = (props: SvgProps) => <PersonIcon shape={shapes.Edit} {...props} />;
export const Copy = (props: SvgProps) => <PersonIcon shape={shapes.Copy} {...props} />;
export const OpenNew = (props: SvgProps) => <PersonIcon shape={shapes.OpenNew} {...props} />;
export const File = (props: SvgProps) => <PersonIcon shape={shapes.File} {...props} />;
