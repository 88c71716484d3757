import type { TextStyle } from 'react-native';
import {
  BODY_BOLD,
  BODY_REGULAR,
  BODY_SEMI_BOLD,
  CUSTOM_PICKER_SUMMARY,
  LABEL_BODY,
  LABEL_BOLD,
  LABEL_REGULAR,
  LABEL_REGULAR_ITALIC,
  LABEL_SEMI_BOLD,
  NOTES_HEADING_KEY,
  ORDER_DETAILS_CARD_KEY,
  ORDER_DETAILS_CARD_VALUE,
  SUB_BODY_REGULAR,
  SUB_BODY_SEMI_BOLD,
  SUB_TITLE,
  SUB_TITLE_REGULAR,
  SUB_TITLE_SEMI_BOLD,
  TITLE,
  TITLE_BOLD,
  TITLE_REGULAR,
  TITLE_REGULAR16,
  TITLE_SEMI_BOLD16,
} from '@/foundation/constants/componentTypes';
import { type SiteColor, siteColors } from '@/styles/appColors';
import { fontNames } from '@/styles/fontNames';

const look = (
  color: SiteColor,
  fontWeight: 'normal' | 'bold' | '400' | '600' | null,
  fontSize: number,
  lineHeight: number,
  face: keyof typeof fontNames,
  more: TextStyle = {},
): TextStyle => ({
  color: siteColors[color],
  fontSize,
  lineHeight,
  fontFamily: fontNames[face],
  ...(fontWeight && { fontWeight }),
  ...more,
});

/** The look of each type of text. */
export const styleProp = {
  [TITLE_BOLD]: look('black', 'bold', 24, 32, 'bold'),
  [TITLE_SEMI_BOLD16]: look('black', '600', 16, 32, 'semiBold'),
  [TITLE_REGULAR16]: look('black', '600', 16, 24, 'regular'),
  [TITLE_REGULAR]: look('black', '600', 24, 32, 'regular'),
  [TITLE]: look('black', '600', 24, 32, 'semiBold'),
  [SUB_TITLE]: look('black', 'bold', 18, 24, 'bold'),
  [SUB_TITLE_SEMI_BOLD]: look('black', '600', 18, 24, 'semiBold'),
  [SUB_TITLE_REGULAR]: look('black', null, 18, 24, 'regular'),
  [BODY_REGULAR]: look('black', 'normal', 14, 24, 'regular'),
  [BODY_SEMI_BOLD]: look('black', '600', 14, 24, 'regular'),
  [BODY_BOLD]: look('darkerGrey', 'bold', 14, 24, 'bold'),
  [SUB_BODY_REGULAR]: look('darkerGrey', 'normal', 12, 16, 'regular'),
  [SUB_BODY_SEMI_BOLD]: look('darkerGrey', '600', 12, 16, 'semiBold'),
  [LABEL_BOLD]: look('mediumGrey', 'bold', 12, 16, 'bold'),
  [LABEL_SEMI_BOLD]: look('mediumGrey', '600', 12, 16, 'semiBold'),
  [LABEL_REGULAR_ITALIC]: look('darkGrey', null, 14, 24, 'italic', { fontStyle: 'italic' }),
  [LABEL_REGULAR]: look('darkGrey', '600', 12, 16, 'regular'),
  [LABEL_BODY]: look('darkGrey', '600', 14, 20, 'semiBold'),
  [CUSTOM_PICKER_SUMMARY]: look('black', '600', 14, 20, 'semiBold'),
  [ORDER_DETAILS_CARD_VALUE]: look('black', '400', 16, 24, 'regular'),
  [ORDER_DETAILS_CARD_KEY]: look('black', '600', 16, 24, 'regular'),
  [NOTES_HEADING_KEY]: look('black', '600', 14, 24, 'regular'),
} as const satisfies Record<string, TextStyle>;

export type TextType = keyof typeof styleProp;
