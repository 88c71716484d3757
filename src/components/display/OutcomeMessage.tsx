import { StyleSheet } from 'react-native';
import { SpokenBox } from '@/components/display/SpokenBox';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface OutcomeMessageProps {
  success: boolean;
  message: string;
}

/** How an action ended: a green check or a red cross, and a text. */
export const OutcomeMessage = ({ success, message }: OutcomeMessageProps) => (
  <SpokenBox role="status" message={message} style={styles.column}>
    {success ? (
      <Icon name="EvilIcons/check" size={45} color={siteColors.mediumGreen} />
    ) : (
      <Icon name="EvilIcons/close-o" size={45} color={siteColors.darkRed} />
    )}
    <QavText type={BODY_REGULAR} style={styles.text}>
      {message}
    </QavText>
  </SpokenBox>
);

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: 16, paddingVertical: 12, paddingHorizontal: 16 },
  text: { fontSize: 18, textAlign: 'center' },
});
