import { StyleSheet } from 'react-native';
import { siteColors } from '@/styles/appColors';

/** What the pages of all steps have in common. */
export const stepStyles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  content: { gap: 16, paddingTop: 8, paddingHorizontal: 16, paddingBottom: 40 },
  cards: { gap: 8 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderColor: siteColors.lighterGrey,
    borderRadius: 9,
  },
  error: { color: siteColors.darkRed, fontWeight: 'bold', textAlign: 'center' },
  chosenCard: { borderColor: siteColors.darkBlue, backgroundColor: siteColors.veryLightBlue },
});
