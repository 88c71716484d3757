import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { Icon } from '@/components/icons/Icon';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface MessageSuccessFailProps {
  visibleModal: boolean;
  /** Called however the message is closed. */
  onClickCloseButton: () => void;
  messageTypeSuccess?: boolean;
  message?: string;
}

/** How an action ended: a green check or a red cross, and a text. */
export const MessageSuccessFail = memo(function MessageSuccessFail({
  visibleModal,
  onClickCloseButton,
  messageTypeSuccess = true,
  message = '',
}: MessageSuccessFailProps) {
  return (
    <SlideUpModal aria-label={message} visible={visibleModal} onDismiss={onClickCloseButton}>
      <View style={styles.column}>
        <View style={styles.close}>
          <CrossButton onPress={onClickCloseButton} />
        </View>
        <View style={styles.icon}>
          {messageTypeSuccess ? (
            <Icon name="EvilIcons/check" size={45} color={siteColors.mediumGreen} />
          ) : (
            <Icon name="EvilIcons/close-o" size={45} color={siteColors.darkRed} />
          )}
        </View>
        <View style={styles.message}>
          <QavText type={BODY_REGULAR} style={styles.text}>
            {message}
          </QavText>
        </View>
      </View>
    </SlideUpModal>
  );
});

const styles = StyleSheet.create({
  column: { paddingBottom: '10%' },
  close: { flexDirection: 'row', justifyContent: 'flex-end', paddingRight: 10 },
  icon: { flexDirection: 'row', justifyContent: 'center', paddingVertical: '3%' },
  message: {
    flexDirection: 'row',
    justifyContent: 'center',
    paddingTop: '3%',
    paddingBottom: '15%',
    paddingHorizontal: 16,
  },
  text: { fontSize: 18, textAlign: 'center' },
});
