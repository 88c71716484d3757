/** The looks that texts and buttons are asked for by name. */

// Texts
export const TITLE = 'Title' as const;
export const TITLE_REGULAR = 'TitleRegular' as const;
export const TITLE_REGULAR16 = 'TitleRegular16' as const;
export const TITLE_BOLD = 'TitleBold' as const;
export const TITLE_SEMI_BOLD16 = 'TitleBold16' as const;
export const SUB_TITLE = 'SubTitle' as const;
export const SUB_TITLE_REGULAR = 'SubTitleRegular' as const;
export const SUB_TITLE_SEMI_BOLD = 'SubTitleSemiBold' as const;
export const BODY_REGULAR = 'BodyRegular' as const;
export const BODY_SEMI_BOLD = 'BodySemiBold' as const;
export const BODY_BOLD = 'BodyBold' as const;
export const SUB_BODY_REGULAR = 'SubBodyRegular' as const;
export const SUB_BODY_SEMI_BOLD = 'SubBodySemiBold' as const;
export const LABEL_BOLD = 'LabelBold' as const;
export const LABEL_SEMI_BOLD = 'LabelSemiBold' as const;
export const LABEL_REGULAR_ITALIC = 'LabelRegularItalic' as const;
export const LABEL_REGULAR = 'LabelRegular' as const;
export const LABEL_BODY = 'LabelBody' as const;
export const CUSTOM_PICKER_SUMMARY = 'CustomPickerSummary' as const;
export const ORDER_DETAILS_CARD_VALUE = 'OrderDetailsCardValue' as const;
export const ORDER_DETAILS_CARD_KEY = 'OrderDetailsCardKey' as const;
export const NOTES_HEADING_KEY = 'NotesHeadingKey' as const;

// Buttons
export const SOLID = 'solid' as const;
export const OUTLINE = 'outline' as const;
export const OUTLINE_BLUE = 'outlineBlue' as const;
export const LINK = 'link' as const;
