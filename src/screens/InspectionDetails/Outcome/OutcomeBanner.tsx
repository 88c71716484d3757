import { StyleSheet } from 'react-native';
import { FadeIn } from '@/components/display/FadeIn';
import { SpokenBox } from '@/components/display/SpokenBox';
import { CheckCircleSvg } from '@/components/icons/CheckCircleSvg';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_KEY } from '@/foundation/constants/componentTypes';
import type { Outcome } from '@/orders/outcome';
import { siteColors } from '@/styles/appColors';

/** The banner at the top of an order that was just booked. */
export function OutcomeBanner({ success, message }: Outcome) {
  return (
    <SpokenBox message={message}>
      <FadeIn durationMs={300} style={[styles.banner, !success && styles.failed]}>
        {success ? (
          <CheckCircleSvg />
        ) : (
          <Icon name="MaterialIcons/cancel" size={20} color={siteColors.darkRed} />
        )}
        <QavText type={ORDER_DETAILS_CARD_KEY}>{message}</QavText>
      </FadeIn>
    </SpokenBox>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    margin: 16,
    marginBottom: 0,
    padding: 12,
    borderRadius: 8,
    backgroundColor: siteColors.green50,
  },
  failed: { backgroundColor: siteColors.lighterRed },
});
