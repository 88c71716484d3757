import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { QavButton } from '@/components/buttons/QavButton';
import { Icon } from '@/components/icons/Icon';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { QavText } from '@/components/text/QavText';
import { OUTLINE, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { sheetCorners } from '@/styles/sheetCorners';

interface PaymentMessageSuccessFailProps {
  visiblePaymentMessageModal: boolean;
  onClickCloseButton: () => void;
  message?: string;
}

/** Tells that a payment was noted. */
export const PaymentMessageSuccessFail = memo(function PaymentMessageSuccessFail({
  visiblePaymentMessageModal,
  onClickCloseButton,
  message = '',
}: PaymentMessageSuccessFailProps) {
  return (
    <SlideUpModal
      aria-label={message}
      visible={visiblePaymentMessageModal}
      onDismiss={onClickCloseButton}
      panEnable={false}
      backgroundCSS={styles.sheet}
    >
      <View style={styles.content}>
        <View style={styles.message}>
          <Icon name="Ionicons/checkmark-circle-sharp" color={siteColors.green900} />
          <QavText type={SUB_TITLE_SEMI_BOLD} style={styles.text}>
            {message}
          </QavText>
        </View>
        <QavButton
          type={OUTLINE}
          buttonStyle={styles.button}
          labelStyle={styles.label}
          onPress={onClickCloseButton}
        >
          Ok
        </QavButton>
      </View>
    </SlideUpModal>
  );
});

const styles = StyleSheet.create({
  sheet: { ...sheetCorners, backgroundColor: siteColors.green50 },
  content: { alignItems: 'center', gap: 24, paddingTop: 16, paddingBottom: 32, paddingHorizontal: 16 },
  message: { flexDirection: 'row', gap: 8 },
  text: { flexShrink: 1 },
  button: { width: '90%', backgroundColor: siteColors.green900, borderColor: siteColors.green900 },
  label: { color: siteColors.white, fontSize: 16, fontWeight: '600' },
});
