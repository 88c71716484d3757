import { StyleSheet, View } from 'react-native';
import { BODY_REGULAR } from '@/foundation/componentTypes';
import { siteColors } from '@/styles/appColors';
import { Icon } from './Icon';
import { QavText } from './QavText';

interface OutcomeMessageProps {
  success: boolean;
  message: string;
}

/** How an action ended: a green check or a red cross, and a text. */
export const OutcomeMessage = ({ success, message }: OutcomeMessageProps) => (
  <View aria-live="polite" style={styles.column}>
    {success ? (
      <Icon name="EvilIcons/check" size={45} color={siteColors.mediumGreen} />
    ) : (
      <Icon name="EvilIcons/close-o" size={45} color={siteColors.darkRed} />
    )}
    <QavText type={BODY_REGULAR} style={styles.text}>
      {message}
    </QavText>
  </View>
);

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: 16, paddingVertical: 12, paddingHorizontal: 16 },
  text: { fontSize: 18, textAlign: 'center' },
});
