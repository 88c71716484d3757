import { StyleSheet, View } from 'react-native';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { QavText } from '@/components/text/QavText';
import { TitleAndContent } from '@/components/text/TitleAndContent';
import { BODY_REGULAR, TITLE_BOLD } from '@/foundation/constants/componentTypes';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { useStackParams } from '@/navigation/stackParams';
import { useOwnRecord } from '@/navigation/useOwnRecord';
import { useOtherEventDetail, useUsersList } from '@/store/selectors';
import { onFetchOtherEventDetail } from '@/store/slices';
import { siteColors } from '@/styles/appColors';
import { EventKind, EventPage } from './EventPage';
import { useEventTimes } from './useEventTimes';

/** A service of an order that has an appointment of its own. */
export function AncillaryServiceDetail() {
  const { orderId } = useStackParams<{ orderId: string }>();
  const event = useOwnRecord(useOtherEventDetail(), orderId, onFetchOtherEventDetail);
  return <EventPage>{event && <AncillaryDetail eventDetail={event} />}</EventPage>;
}

function AncillaryDetail({ eventDetail: event }: { eventDetail: CalendarEvent }) {
  const { dayOf, rangeOf } = useEventTimes();
  const inspector = useUsersList().find(({ intId }) => event.ownerId && intId === event.ownerId);
  return (
    <View style={styles.column}>
      <EventKind
        icon="MaterialCommunityIcons/calendar-month-outline"
        color={siteColors.darkPurple}
        background={siteColors.lightPurple}
        text="Ancillary Service"
      />
      <QavText role="heading" type={TITLE_BOLD} style={styles.title}>
        {event.title || NOT_APPLICABLE_STRING}
      </QavText>
      <QavText type={BODY_REGULAR}>
        {`${dayOf(event.startDate)} at ${rangeOf(event.startDate, event.endDate)}`}
      </QavText>
      <View style={styles.divider} />
      <TitleAndContent title="INSPECTOR" content={[inspector?.display]} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { padding: 16 },
  title: { marginTop: 12 },
  divider: { height: 1, marginTop: 30, backgroundColor: siteColors.borderGreyE9 },
});
