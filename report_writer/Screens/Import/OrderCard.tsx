/*
 * Draws one found order as a card that can be pressed, with its start, number, address and client.
 * Missing details are left out together with their separators, so an incomplete order still reads
 * well.
 */
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { dayjs } from '@/foundation/format/dates';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import type { FoundOrder } from '../../sync/otherOrders';

const joined = (between: string, ...parts: (string | null | undefined)[]) =>
  parts.filter(Boolean).join(between);

/**
 * Joined from the inside out: 'A', null, 'B', 'C' and 'D' give "A, B C D". Without the city the
 * comma goes too, which leaves "A C D".
 */
const addressOf = ({ address1, address2, city, state, zip }: FoundOrder) =>
  joined(' ', joined(', ', joined(' ', address1, address2), city), state, zip);

export function OrderCard({ order, onPress }: { order: FoundOrder; onPress(): void }) {
  // An empty text makes an invalid date, which is shown as nothing. `dayjs(undefined)` would be
  // the current time, and a missing start would look like a real one.
  const start = dayjs(order.orderStartDate ?? '');
  return (
    <Touchable onPress={onPress} style={styles.card}>
      <View style={styles.top}>
        <PlainText style={styles.small}>
          {start.isValid() ? start.format('MM/DD/YYYY hh:mm A') : ''}
        </PlainText>
        <PlainText style={styles.small}>Order #{order.orderId}</PlainText>
      </View>
      <PlainText numberOfLines={2} style={styles.address}>
        {addressOf(order)}
      </PlainText>
      {order.clientName ? <PlainText style={styles.client}>{order.clientName}</PlainText> : null}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: {
    marginHorizontal: 16,
    marginBottom: 10,
    padding: 14,
    gap: 4,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Theme.border_color,
  },
  top: { flexDirection: 'row', justifyContent: 'space-between' },
  small: { fontSize: 13, color: Theme.PRIMARY_GREY },
  address: { fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.BLACK },
  client: { fontSize: 14, color: Theme.DARK_GREY },
});
