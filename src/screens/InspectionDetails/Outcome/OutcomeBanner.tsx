import { useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet } from 'react-native';
import { CheckCircleSvg } from '@/components/icons/CheckCircleSvg';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_KEY } from '@/foundation/constants/componentTypes';
import type { Outcome } from '@/orders/outcome';
import { siteColors } from '@/styles/appColors';

/** The banner at the top of an order that was just booked. */
export function OutcomeBanner({ success, message }: Outcome) {
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(
    () =>
      Animated.timing(opacity, {
        toValue: 1,
        duration: 300,
        useNativeDriver: Platform.OS !== 'web',
      }).start(),
    [opacity],
  );
  return (
    <Animated.View role="alert" style={[styles.banner, !success && styles.failed, { opacity }]}>
      {success ? (
        <CheckCircleSvg />
      ) : (
        <Icon name="MaterialIcons/cancel" size={20} color={siteColors.darkRed} />
      )}
      <QavText type={ORDER_DETAILS_CARD_KEY}>{message}</QavText>
    </Animated.View>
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
