import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { SpokenBox } from '@/components/display/SpokenBox';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { siteColors } from '@/styles/appColors';
import { classes } from '@/styles/classes';

interface ErrorLineProps {
  message: string;
  /** The message with more around it, such as a link. */
  children?: ReactNode;
}

/** An error message, placed below the field or button that it is about. */
export const ErrorLine = ({ message, children = message }: ErrorLineProps) => (
  <SpokenBox message={message} style={styles.line}>
    <Icon name="MaterialIcons/error" size={20} color={siteColors.darkRed} />
    <QavText style={[classes.errorMessage, styles.text]}>{children}</QavText>
  </SpokenBox>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 8 },
  text: { flex: 1 },
});
