import { fontNames } from './fontNames';

/** The palette. Eight hexadecimal digits carry the opacity last. */
export const siteColors = {
  /** The red, green and blue of `blue500`. */
  darkBlueRGB: [15, 117, 188],
  // Blues
  blue500: '#0F75BC',
  blue700: '#0D64A1',
  qavBlue66: '#0F75BC66',
  darkBlue: '#085284',
  calendarHighLightDarkBlue: '#0B5589',
  mediumBlue: '#86CAF9',
  blue100: '#D9EEFC',
  lightBlue: '#CEEBFF',
  veryLightBlue: '#EAF5FF',
  veryLightBlue66: '#EAF5FF66',
  lighterBlue: '#F1F9FE',
  blue50: '#F1F9FE',
  // Greens
  qavGreen: '#23974F',
  green900: '#315D2D',
  green100: '#E5F2E3',
  green50: '#F5FAF5',
  lighterGreen: '#DFF0D8',
  mediumGreen: '#5EAE56',
  darkGreen: '#254522',
  darkerGreen: '#478640',
  // Greys
  grey: '#F9FAFB',
  darkerGrey: '#454545',
  darkGrey: '#757575',
  mediumGrey: '#A5A5A5',
  lighterGrey: '#D5D5D5',
  mercuryGrey: '#E3E3E3',
  borderGreyE9: '#E9E9E9',
  greyNeutral100: '#EDEDED',
  lightGrey: '#F5F5F5',
  lightGreyF7: '#F7F7F7',
  underlayGrey: '#DDDDDD',
  // White and black
  white: '#FFFFFF',
  black: '#252525',
  black66: '#25252566',
  transparent: 'rgba(255,255,255,0)',
  overlayBackgroundColor: '#00000040',
  fastSearchBackground: '#f0f0f0',
  // Reds
  darkRed: '#BD0F1E',
  darkerRed: '#8E2929',
  lighterRed: '#FFEAEA',
  lightRed: '#FCF2F2',
  red700: '#ce2c2c',
  textRed: '#982020',
  // Yellows
  yellow500: '#f4c606',
  yellow700: '#C29E05',
  yellow800: '#685503',
  darkYellow: '#ebbe00',
  lighterYellow: '#FFF5CA',
  // Purples
  purple900: '#5E36A6',
  darkPurple: '#3D1681',
  lightPurple: '#D8D0E7',
  // Oranges
  orange500: '#df910c',
  orange700: '#aa6f09',
  // Status labels: text and background
  statusScheduledText: '#0B5589',
  statusUnscheduledText: '#454545',
  statusUnscheduledBackground: '#F7F7F7',
  statusCompletedText: '#315D2D',
  statusCompletedBackground: '#F5FAF5',
  statusCancelledText: '#754C06',
  statusCancelledBackground: '#FEF9F0',
  statusOrderCanceledBackground: '#AA6F09',
  statusPaidText: '#315D2D',
  statusPaidBackground: '#F5FAF5',
  statusUnpaidText: '#685503',
  statusUnpaidBackground: '#FEFCF0',
  statusSignedText: '#5E36A6',
  statusSignedBackground: '#F6F3FB',
  statusUnsignedText: '#685503',
  statusUnsignedBackground: '#FEFCF0',
} as const;

export type SiteColor = Exclude<keyof typeof siteColors, 'darkBlueRGB'>;

/** What buttons, text fields and other controls take when their caller says nothing else. */
export const appTheme = {
  fontFamily: fontNames.regular,
  colors: { primary: siteColors.blue500 },
} as const;
