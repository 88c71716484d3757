import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { WideButton } from '@/components/buttons/WideButton';
import { OutcomeMessage } from '@/components/display/OutcomeMessage';
import { Spinner } from '@/components/display/Spinner';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE, SUB_TITLE } from '@/foundation/constants/componentTypes';
import type { Outcome } from '@/orders/outcome';
import { siteColors } from '@/styles/appColors';
import { sheetCorners } from '@/styles/sheetCorners';

interface SendLinkSheetProps {
  isOpen: boolean;
  /** Called when the user closes the sheet. The owner then sets `isOpen` to false. */
  onClose: () => void;
  title: string;
  text: string;
  /** The text of the button that sends. */
  label?: string;
  /** Has the link sent. Without it there is no button; the text then says why. */
  send?: () => Promise<Outcome>;
}

/**
 * Asks whether to text a link to a person, and shows the outcome. A sheet that is used for several people needs the
 * person's id as its `key`.
 */
export function SendLinkSheet({
  isOpen,
  onClose,
  title,
  text,
  label = 'Send Via Text',
  send,
}: SendLinkSheetProps) {
  const [isSending, setSending] = useState(false);
  const [outcome, setOutcome] = useState<Outcome>();

  const start = async () => {
    setSending(true);
    setOutcome(await send?.());
    setSending(false);
  };
  // a sheet that was closed while sending shows the outcome when it opens again
  const close = () => {
    setOutcome(undefined);
    onClose();
  };
  return (
    <SlideUpModal aria-label={title} visible={isOpen} onDismiss={close} backgroundCSS={sheetCorners}>
      <View style={styles.head}>
        <CrossButton onPress={close} />
      </View>
      {outcome ? (
        <View style={styles.content}>
          <OutcomeMessage {...outcome} />
        </View>
      ) : (
        <View style={styles.content}>
          <QavText role="heading" type={SUB_TITLE}>
            {title}
          </QavText>
          <QavText type={ORDER_DETAILS_CARD_VALUE}>{text}</QavText>
          {isSending && (
            <View style={styles.action}>
              <Spinner aria-label="Sending" size="large" color={siteColors.blue500} />
            </View>
          )}
          {send && !isSending && (
            <View style={styles.action}>
              <WideButton text={label} onPress={() => void start()} />
            </View>
          )}
        </View>
      )}
    </SlideUpModal>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'flex-end', paddingTop: 12, paddingHorizontal: 16 },
  content: { minHeight: 200, gap: 8, paddingHorizontal: 20, paddingBottom: 32 },
  action: { height: 50, justifyContent: 'center', marginTop: 16 },
});
