import { fontNames } from '@/styles/fontNames';
import { rwEnvironment } from '../foundation/rwEnvironment';

const { THEME } = rwEnvironment;

/**
 * The report writer's colours. In those of eight digits the alpha comes last. `GREY`, `MIDGREY` and `LIGHT_TEXT`
 * are too pale for text that must be read: use `DISABLED` there.
 */
export const Theme = {
  HEADER_BG: THEME.HEADER_BG,
  HEADER_TINT: THEME.HEADER_TINT,
  BREADCURMB_BG: THEME.BREADCURMB_BG,
  BREADCURMB_TINT: THEME.BREADCURMB_TINT,
  PRIMARY_COLOR: '#418367',
  PRIMARY_GREY: '#3B3B3B',
  GREY: '#A5A5A5',
  DEFAULT_GREY: '#f8f8f8',
  LIGHT_GREY: '#d5d5d5',
  LIGHT_TEXT: '#BEBEBE',
  DARKEST_GREY: '#33383D',
  DARK_GREY: '#4F555C',
  BLACK: '#252525',
  PERCENTAGE_BLUE: '#E7EEFA',
  CheckGray: '#D2D2D2',
  SECONDARY_BLUE: THEME.PRIMARY,
  LIGHT_BLUE: '#EAF5FF',
  BG_GREY: '#F4F6F8',
  GREY_LIGHT: '#E8E8E8',
  TextInputOutline_GREY: '#C3C8CE',
  color_primary_2: '#3F91C9',
  grey_2: '#a2a2a2',
  grey_1: '#555B62',
  grey_4: '#f9f9f9',
  White: '#ffffff',
  success: '#44C4A1',
  failure: '#E04F5F',
  ERROR_RED: '#E30303',
  BACKGROUND_GREY: '#F2F4F6',
  RUBY: '#E02020',
  BUTTON_BACKGROUND_FAINT: '#EDEDED',
  MIDGREY: '#9B9B9B',
  ICON_BACKGROUND_GREY: '#E9ECEF',
  DIVIDER: '#EEF0F3',
  DARK_BLACK: '#1C1B1F',
  MODERATE_BLACK: '#424242',
  DISABLED: '#777777',
  LIGHT_TRANSPARENT: 'rgba(0, 0, 0, 0.3)',
  LIGHT_GREY_BORDER: '#E1E4E8',
  BLUE_TEXT: '#0D67A6',
  MILD_GREY: '#9CA2A9',
  grey_5: '#E9EBED',
  lightergrey: '#FAFAFB',
  border_color: '#D9DDE1',
  lavender: '#B620E017',
  purple: '#B620E0',
  SKY_LIGHT_BLUE: '#F0F7FD',
  BLACK_80: '#00000014',
} as const;

/** The signature fonts are there once a screen has called `useSignatureFonts`. */
export const Fonts = {
  Regular: fontNames.regular,
  SemiBold: fontNames.semiBold,
  Bold: fontNames.bold,
  Black: fontNames.black,
  SignFont0: 'Sacramento-Regular',
  SignFont1: 'DancingScript-SemiBold',
  SignFont2: 'HerrVonMuellerhoff-Regular',
  SignFont4: 'Parisienne-Regular',
  SignFont5: 'SquarePeg-Regular',
} as const;
