import { memo, useEffect, useState } from 'react';
import { Animated, Platform, Pressable, StyleSheet, View } from 'react-native';
import { SmallButton } from '@/components/buttons/SmallButton';
import { InspectionStatusChip } from '@/components/display/InspectionStatusChip';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { STATUS_CANCELLED } from '@/foundation/constants/statuses';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { formatAddress, shortPrice } from '@/foundation/format/formatters';
import { openMapByAddress } from '@/foundation/maps';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import {
  getAgreementStatus,
  getAppointmentStatus,
  getPaymentStatus,
} from '@/orders/details/inspectionStatusHelpers';
import { sendAgreementLink, textToClient } from '@/orders/requests/clientLinks';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';
import { SendLinkSheet } from '../SendLink/SendLinkSheet';
import { OrderTimeClock } from '../TimeClock/OrderTimeClock';
import { acceptsTexts } from './acceptsTexts';
import { PressArea } from './Card';
import { usePropertyPhoto } from './Property/usePropertyPhoto';

interface OrderSummaryProps {
  inspectionDetail: InspectionDetail;
  /** Edits the address. */
  onPress?: () => void;
}

/** The top of an order: its property, its states, and the way there. */
export const OrderSummary = memo(function OrderSummary({
  inspectionDetail: order,
  onPress,
}: OrderSummaryProps) {
  const photo = usePropertyPhoto(order);
  const { addressLine1, addressLine2, city, stateAbbreviation, zip, latitude, longitude } = order;
  const region = [stateAbbreviation, zip].filter(Boolean).join(' ');
  return (
    <PressArea onPress={onPress}>
      <View style={styles.top}>
        {photo ? <Photo key={photo} uri={photo} /> : null}
        <Pressable role={onPress && 'button'} disabled={!onPress} onPress={onPress} style={styles.address}>
          <QavText type={SUB_TITLE_SEMI_BOLD}>
            {formatAddress(addressLine1, addressLine2) || NOT_APPLICABLE_STRING}
          </QavText>
          <QavText type={SUB_TITLE_SEMI_BOLD}>{[city, region].filter(Boolean).join(', ')}</QavText>
        </Pressable>
        <View style={styles.tools}>
          <Tool
            name="Directions"
            icon="MaterialIcons/directions"
            isDisabled={!latitude || !longitude}
            onPress={() => openMapByAddress(`${addressLine1 ?? ''} ${zip ?? ''}`.trim())}
          />
          <OrderTimeClock order={order} hitSlop={besideTools} style={styles.tool} />
          {acceptsTexts(order) && <Agreement key={order.id} order={order} />}
        </View>
      </View>
      <States order={order} />
    </PressArea>
  );
});

function States({ order }: { order: InspectionDetail }) {
  const appointment = getAppointmentStatus(order);
  const payment = getPaymentStatus(order);
  const areFeesShown = useDenyFeeVisibility() === 0;
  const currencyLabel = useCurrencyLabel();
  return (
    <View style={styles.states}>
      <InspectionStatusChip statusName={appointment} textStyle={styles.state} />
      {appointment !== STATUS_CANCELLED && (
        <>
          <InspectionStatusChip statusName={getAgreementStatus(order)} textStyle={styles.state} />
          <InspectionStatusChip statusName={payment} textStyle={styles.state} />
        </>
      )}
      {areFeesShown && (
        <InspectionStatusChip
          statusName={payment}
          label={shortPrice(order.grandTotal, currencyLabel)}
          textStyle={styles.state}
          backgroundStyle={styles.price}
        />
      )}
    </View>
  );
}

interface ToolProps {
  name: string;
  icon: IconName;
  isDisabled?: boolean;
  onPress: () => void;
}

const Tool = ({ name, icon, isDisabled = false, onPress }: ToolProps) => (
  <SmallButton
    aria-label={name}
    disabled={isDisabled}
    hitSlop={besideTools}
    onPress={onPress}
    style={({ pressed }) => [styles.tool, (pressed || isDisabled) && styles.faded]}
  >
    <Icon name={icon} color={siteColors.blue500} />
  </SmallButton>
);

/** Texts the client a link to sign the agreement. */
function Agreement({ order }: { order: InspectionDetail }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Tool
        name="Send Inspection Agreement"
        icon="MaterialCommunityIcons/file-sign"
        onPress={() => setOpen(true)}
      />
      <AgreementSheet order={order} isOpen={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}

interface AgreementSheetProps {
  order: InspectionDetail;
  isOpen: boolean;
  onClose: () => void;
}

export const AgreementSheet = ({ order, ...sheet }: AgreementSheetProps) => (
  <SendLinkSheet
    {...sheet}
    title="Send Inspection Agreement"
    text={
      'Send your client a text message with a link to sign their inspection agreement.\n\n' +
      'To see your full list of SMS/Email events, please visit the desktop version of QAV.'
    }
    send={() => textToClient(sendAgreementLink, order)}
  />
);

function Photo({ uri }: { uri: string }) {
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(
    () =>
      Animated.timing(opacity, {
        toValue: 1,
        duration: 1000,
        useNativeDriver: Platform.OS !== 'web',
      }).start(),
    [opacity],
  );
  return (
    <Animated.Image
      source={{ uri }}
      aria-label="Property"
      resizeMode="contain"
      style={[styles.photo, { opacity }]}
    />
  );
}

/** Half of the gap between them. */
const besideTools = { left: 3, right: 3 };

const styles = StyleSheet.create({
  top: { flexDirection: 'row', gap: 12 },
  photo: { width: 56, height: 56, borderRadius: 5 },
  address: { flex: 1, minHeight: 56 },
  tools: { flexDirection: 'row', alignItems: 'flex-start', gap: 6 },
  tool: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    backgroundColor: siteColors.lighterBlue,
  },
  faded: { opacity: 0.4 },
  states: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 12 },
  state: { fontSize: 14 },
  price: { marginLeft: 'auto' },
});
