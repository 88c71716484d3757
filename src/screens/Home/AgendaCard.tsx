import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { MapEvent } from '@/calendar/mapEvent';
import { SmallButton } from '@/components/buttons/SmallButton';
import { FadeIn } from '@/components/display/FadeIn';
import { InspectionStatusChip } from '@/components/display/InspectionStatusChip';
import { QAVChip } from '@/components/display/QAVChip';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { Icon } from '@/components/icons/Icon';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { PlainText } from '@/components/text/PlainText';
import { QavText } from '@/components/text/QavText';
import { BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { shortPrice } from '@/foundation/format/formatters';
import { openMapByAddress } from '@/foundation/maps';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import {
  getAgreementStatus,
  getAppointmentStatus,
  getPaymentStatus,
} from '@/orders/details/inspectionStatusHelpers';
import { useInspectorColor } from '@/store/calendar/useInspectorColor';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { siteColors } from '@/styles/appColors';
import { fontNames } from '@/styles/fontNames';
import { pinImage } from '@/styles/pinImage';
import { timeRangeOf } from './agendaTimes';
import { NextInspectionOptions } from './NextInspectionOptions';

interface AgendaCardProps {
  inspectionDetail: InspectionDetail;
  /** Opens the appointment. */
  onPress?: () => void;
  /** Shows the three dots that open the appointment's menu. */
  dotsVisible?: boolean;
  timeVisible?: boolean;
  directionLinkVisible?: boolean;
  clientVisible?: boolean;
  /** The pin for which the card stands: it shows the pin's number and, for a radon appointment, its times. */
  mapEvent?: MapEvent;
  /** Called when the dots' menu, or what it has opened, begins and ends to lie over the page. */
  onUse?: (isInUse: boolean) => void;
}

const joined = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' ');

/** An appointment in brief: where, when, for whom, and how its order stands. */
export const AgendaCard = memo(function AgendaCard({
  inspectionDetail: order,
  onPress,
  dotsVisible = true,
  timeVisible = true,
  directionLinkVisible = true,
  clientVisible = true,
  mapEvent,
  onUse,
}: AgendaCardProps) {
  const barColor = useInspectorColor(order.inspector1id);
  return (
    <FadeIn>
      {/* screen readers and the keyboard pass over the area: the address is the button that does the same */}
      <Pressable
        accessible={false}
        tabIndex={-1}
        disabled={!onPress}
        onPress={onPress}
        style={({ pressed }) => [styles.card, pressed && styles.pressed]}
      >
        <View style={[styles.bar, { backgroundColor: barColor }]} />
        <View style={styles.content}>
          <View style={[styles.row, dotsVisible && styles.besideDots]}>
            {mapEvent && <SvgIcon xml={pinImage(`${mapEvent.pinColor}${mapEvent.pinSequence}@2x`)} />}
            <Address order={order} onPress={onPress} />
            {directionLinkVisible && <Directions to={joined(order.addressLine1, order.zip)} />}
          </View>
          {(timeVisible || clientVisible) && (
            <View style={styles.row}>
              {timeVisible && (
                <QavText type={BODY_SEMI_BOLD} selectable={false}>
                  {timeRangeOf(order, mapEvent)}
                </QavText>
              )}
              {clientVisible && (
                <View style={styles.client}>
                  <QAVChip text={order.client?.display ?? ''} />
                </View>
              )}
            </View>
          )}
          <States order={order} />
        </View>
      </Pressable>
      {/* outside the Pressable, or a press in the menu would also press the card */}
      {dotsVisible && (
        <View style={styles.dots}>
          <NextInspectionOptions inspectionDetail={order} onUse={onUse} />
        </View>
      )}
    </FadeIn>
  );
});

function Address({ order, onPress }: { order: InspectionDetail; onPress?: () => void }) {
  const { addressLine1, addressLine2, city, state, zip } = order;
  return (
    <Pressable role={onPress && 'button'} disabled={!onPress} onPress={onPress} style={styles.address}>
      {[joined(addressLine1, addressLine2), joined(city, state, zip)].map((line, index) => (
        <PlainText key={index ? 'city' : 'street'} selectable={false} style={styles.addressLine}>
          {line}
        </PlainText>
      ))}
    </Pressable>
  );
}

const Directions = ({ to }: { to: string }) => (
  <SmallButton
    aria-label="Directions"
    disabled={!to}
    hitSlop={besideDots}
    onPress={() => openMapByAddress(to)}
    style={({ pressed }) => [styles.directions, (pressed || !to) && styles.faded]}
  >
    <Icon name="MaterialIcons/directions" color={siteColors.blue500} />
  </SmallButton>
);

function States({ order }: { order: InspectionDetail }) {
  const payment = getPaymentStatus(order);
  const areFeesShown = useDenyFeeVisibility() === 0;
  const currencyLabel = useCurrencyLabel();
  return (
    <View style={styles.states}>
      <InspectionStatusChip
        statusName={getAppointmentStatus(order)}
        label={order.orderId ? String(order.orderId) : undefined}
        textStyle={styles.number}
      />
      <InspectionStatusChip statusName={getAgreementStatus(order)} />
      <InspectionStatusChip statusName={payment} />
      {areFeesShown && (
        <InspectionStatusChip
          statusName={payment}
          label={shortPrice(order.grandTotal, currencyLabel)}
          textStyle={styles.total}
          backgroundStyle={styles.last}
        />
      )}
    </View>
  );
}

const besideDots = { top: 4, right: 2, bottom: 4, left: 4 };

const styles = StyleSheet.create({
  card: { flexDirection: 'row', borderRadius: 8, overflow: 'hidden', backgroundColor: siteColors.white },
  pressed: { backgroundColor: siteColors.lighterBlue },
  faded: { opacity: 0.4 },
  bar: { width: 6, borderTopLeftRadius: 8, borderBottomLeftRadius: 8 },
  content: { flex: 1, gap: 12, padding: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  besideDots: { paddingRight: 32 },
  dots: { position: 'absolute', top: 20, right: 12 },
  address: { flex: 1 },
  addressLine: { color: siteColors.black, fontFamily: fontNames.bold, fontWeight: 'bold', fontSize: 16 },
  directions: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'flex-start',
    borderRadius: 5,
    backgroundColor: siteColors.lighterBlue,
  },
  client: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end' },
  states: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  number: { fontSize: 14, fontWeight: '600' },
  total: { fontSize: 14 },
  last: { marginLeft: 'auto' },
});
