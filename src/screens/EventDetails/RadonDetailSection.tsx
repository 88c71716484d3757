import { type NavigationProp, type ParamListBase, useNavigation } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import type { RadonEquipmentSchedule } from '@/calendar/radon/radonEquipmentSchedule';
import { QavText } from '@/components/text/QavText';
import { TitleAndContent } from '@/components/text/TitleAndContent';
import {
  BODY_REGULAR,
  LABEL_BOLD,
  ORDER_DETAILS_CARD_VALUE,
  TITLE_BOLD,
} from '@/foundation/constants/componentTypes';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { dayjs } from '@/foundation/format/dates';
import { formatAddress } from '@/foundation/format/formatters';
import { navigateToInspection } from '@/navigation/navigationHelpers';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { useAppDispatch, useEquipmentList, useRadonUserDetails } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { ContactDetails } from './ContactDetails';
import { EventKind } from './EventPage';
import { contactTitle, findPointOfContactDetail } from './pointOfContact';
import { useEventTimes } from './useEventTimes';

interface RadonDetailSectionProps {
  radonDetail: CalendarEvent;
  /** The radon order. */
  inspectionDetail: InspectionDetail;
}

/** The facts of a radon visit: place, time, equipment, person responsible and point of contact. */
export function RadonDetailSection({ radonDetail: radon, inspectionDetail: order }: RadonDetailSectionProps) {
  const { dayOf, timeOf } = useEventTimes();
  const equipment = useEquipmentList()?.find(
    ({ id }) => radon.radonEquipmentId && id === radon.radonEquipmentId,
  );
  const owner = useRadonUserDetails()?.find(({ intId }) => radon.ownerId && intId === radon.ownerId);
  const address = order.orderId
    ? formatAddress(order.addressLine1, order.addressLine2, order.city, order.zip, order.stateAbbreviation)
    : radon.address;
  const otherInfo: Partial<RadonEquipmentSchedule> = radon.otherInfo ?? {};
  const contact = findPointOfContactDetail(otherInfo, order);
  return (
    <View style={styles.section}>
      <EventKind
        icon="MaterialCommunityIcons/home-outline"
        color={siteColors.mediumGreen}
        background={siteColors.lighterGreen}
        text={radon.radonAppointmentTypeName || NOT_APPLICABLE_STRING}
      />
      <QavText role="heading" type={TITLE_BOLD} style={styles.address}>
        {address || NOT_APPLICABLE_STRING}
      </QavText>
      <QavText type={BODY_REGULAR}>
        {radon.startDate ? `${dayOf(radon.startDate)} at ${timeOf(radon.startDate)}` : NOT_APPLICABLE_STRING}
      </QavText>
      <View style={styles.divider} />
      {order.orderId ? (
        <OrderLink order={order} />
      ) : (
        radon.radonOrderId && <TitleAndContent title="ORDER ID" content={[String(radon.radonOrderId)]} />
      )}
      <TitleAndContent title="EQUIPMENT" content={[equipment ? equipment.name : 'Unknown']} />
      <TitleAndContent title="PERSON RESPONSIBLE" content={[owner?.display]} />
      <TitleAndContent title="POINT OF CONTACT" content={[contactTitle(otherInfo.contactType, contact)]} />
      <ContactDetails contactDetails={contact} />
    </View>
  );
}

function OrderLink({ order }: { order: InspectionDetail }) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const open = () =>
    void dispatch(
      navigateToInspection(navigation, {
        orderUUID: order.id,
        orderIntId: order.orderId,
        isScheduled: Boolean(order.scheduledDate),
        isFuture: dayjs(order.date).isAfter(dayjs()),
      }),
    );
  return (
    <View style={styles.order}>
      <QavText type={LABEL_BOLD}>ORDER ID</QavText>
      <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.link} onPress={open}>
        {order.orderId}
      </QavText>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { padding: 16 },
  address: { marginTop: 12, fontSize: 20, lineHeight: 28 },
  divider: { height: 2, marginTop: 30, backgroundColor: siteColors.borderGreyE9 },
  order: { alignItems: 'flex-start', gap: 6, marginTop: 30 },
  link: { color: siteColors.blue500, textDecorationLine: 'underline' },
});
