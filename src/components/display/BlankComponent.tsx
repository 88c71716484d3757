import { StyleSheet, View } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { siteColors } from '@/styles/appColors';

/** Stands in for content that is still loading. */
export const BlankComponent = () => (
  <View style={styles.room}>
    <Spinner aria-label="Loading" animating size="large" color={siteColors.blue500} />
  </View>
);

const styles = StyleSheet.create({ room: { padding: '5%' } });
