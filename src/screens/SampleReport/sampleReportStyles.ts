import { StyleSheet } from 'react-native';
import { siteColors } from '@/styles/appColors';

/** What the steps have in common. */
export const sampleReportStyles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  content: { gap: 20, padding: 20, paddingBottom: 40 },
});
