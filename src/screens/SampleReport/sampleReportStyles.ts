import { StyleSheet } from 'react-native';
import { siteColors } from '@/styles/appColors';

/** What the steps have in common. */
export const sampleReportStyles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  /** Ends above the footer, which lies over the page. */
  content: { gap: 20, padding: 20, paddingBottom: 120 },
});
