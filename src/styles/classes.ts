import { StyleSheet } from 'react-native';
import { siteColors } from './appColors';
import { fontSize } from './fontSize';

/** Styles that several screens share. What one component needs stands in its own file. */
export const classes = StyleSheet.create({
  defaultMarginLeft: { marginLeft: '5%' },
  link: { color: siteColors.blue500, fontSize: fontSize.heading10, lineHeight: 16 },
  hyperLink: { color: siteColors.blue500, fontWeight: '600', fontSize: fontSize.heading10, lineHeight: 16 },
  errorMessage: { color: siteColors.darkRed, lineHeight: 20, fontSize: fontSize.heading10 },
});
