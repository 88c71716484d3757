import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { siteColors } from '@/styles/appColors';
import { classes } from '@/styles/classes';

/** An error message, placed below the field or button that it is about. */
export const ErrorLine = ({ children }: { children: ReactNode }) => (
  <View role="alert" style={styles.line}>
    <Icon name="MaterialIcons/error" size={20} color={siteColors.darkRed} />
    <QavText style={[classes.errorMessage, styles.text]}>{children}</QavText>
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 8 },
  text: { flex: 1 },
});
