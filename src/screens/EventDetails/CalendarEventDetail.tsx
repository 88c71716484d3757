import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type CalendarEvent, getRecurringName } from '@/calendar/calendarEventModel';
import { QAVChip } from '@/components/display/QAVChip';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { TitleAndContent } from '@/components/text/TitleAndContent';
import { NON_RECURRING } from '@/foundation/constants/appConstants';
import {
  BODY_REGULAR,
  BODY_SEMI_BOLD,
  SUB_BODY_REGULAR,
  SUB_BODY_SEMI_BOLD,
  TITLE_BOLD,
} from '@/foundation/constants/componentTypes';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { RECURRENCE_END_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { useStackParams } from '@/navigation/stackParams';
import { useOwnRecord } from '@/navigation/useOwnRecord';
import { useOtherEventDetail } from '@/store/selectors';
import { onFetchOtherEventDetail } from '@/store/slices';
import { siteColors } from '@/styles/appColors';
import { EventPage } from './EventPage';
import { useEventTimes } from './useEventTimes';

/** An entry of the calendar that is no appointment of an order. */
export function CalendarEventDetail() {
  const { orderId } = useStackParams<{ orderId: string }>();
  const event = useOwnRecord(useOtherEventDetail(), orderId, onFetchOtherEventDetail);
  return <EventPage reference="editEvent">{event && <EventDetails eventDetail={event} />}</EventPage>;
}

export function EventDetails({ eventDetail: event }: { eventDetail: CalendarEvent }) {
  const { dayOf, timeOf } = useEventTimes();
  const recurrence = getRecurringName(event.recurringType);
  const { startDate, endDate } = event;
  const endDay = endDate && !endDate.isSame(startDate, 'day') ? `${dayOf(endDate)}, ` : '';
  const title = event.title || NOT_APPLICABLE_STRING;
  return (
    <View style={styles.column}>
      <QavText role="heading" type={TITLE_BOLD} style={styles.title}>
        {title}
      </QavText>
      <Block label="DATE & TIME">
        <View style={styles.line}>
          <QAVChip
            text={dayOf(startDate)}
            textType={BODY_SEMI_BOLD}
            chipStyle={styles.day}
            textStyle={styles.dayText}
          />
          <QavText type={BODY_SEMI_BOLD}>{`${timeOf(startDate)} - ${endDay}${timeOf(endDate)}`}</QavText>
        </View>
        <View style={styles.line}>
          <QAVChip
            text="Other Event"
            textType={BODY_REGULAR}
            chipStyle={styles.kind}
            icon={<Icon name="MaterialIcons/circle" size={9} color={siteColors.yellow500} />}
          />
        </View>
      </Block>
      <Block label="DESCRIPTION">
        <TitleAndContent
          title={title}
          titleStyle={styles.name}
          content={[event.description]}
          style={styles.description}
        />
      </Block>
      <Block label="RECURRENCE">
        <QavText type={SUB_BODY_SEMI_BOLD} style={styles.name}>
          {recurrence}
        </QavText>
        {recurrence !== NON_RECURRING && (
          <QavText type={BODY_REGULAR}>
            {`Recurrence Ends: ${event.recurringDate?.format(RECURRENCE_END_DATE_FORMAT) ?? ''}`}
          </QavText>
        )}
      </Block>
    </View>
  );
}

const Block = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={styles.block}>
    <QavText type={SUB_BODY_REGULAR}>{label}</QavText>
    <View style={styles.card}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  column: { padding: 16 },
  title: { fontSize: 20, lineHeight: 28 },
  block: { gap: 8, marginTop: 30 },
  card: {
    gap: 10,
    padding: 16,
    borderRadius: 8,
    backgroundColor: siteColors.white,
    boxShadow: '0 1px 6px rgba(37,37,37,0.15)',
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  day: { borderRadius: 8, backgroundColor: siteColors.veryLightBlue },
  dayText: { color: siteColors.darkBlue },
  kind: { borderRadius: 5, backgroundColor: siteColors.lightGrey },
  name: { color: siteColors.black, fontSize: 14, lineHeight: 20, fontWeight: '600' },
  description: { marginTop: 0 },
});
