import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { siteColors } from '@/styles/appColors';

/** Stands in for content that is still loading. */
export const BlankComponent = () => (
  <View style={styles.room}>
    <ActivityIndicator aria-label="Loading" animating size="large" color={siteColors.blue500} />
  </View>
);

const styles = StyleSheet.create({ room: { padding: '5%' } });
