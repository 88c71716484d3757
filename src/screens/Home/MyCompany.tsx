import { StyleSheet, View } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, TITLE } from '@/foundation/constants/componentTypes';

/** Stands where the company's figures are not there yet. */
export const MyCompany = () => (
  <View style={styles.page}>
    <QavText type={TITLE} role="heading">
      My Company
    </QavText>
    <QavText type={BODY_REGULAR} style={styles.text}>
      The figures of your company come with a later version of the app.
    </QavText>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  text: { textAlign: 'center' },
});
