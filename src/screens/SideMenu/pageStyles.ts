import { StyleSheet } from 'react-native';
import { siteColors } from '@/styles/appColors';

export const pageStyles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
});
