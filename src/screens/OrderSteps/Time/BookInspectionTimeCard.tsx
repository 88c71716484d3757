import { StyleSheet } from 'react-native';
import type { StartAndEndTime } from '@/calendar/timeSlots/availableTimeSlots';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { PlainText } from '@/components/text/PlainText';
import { SHORT_TIME_FORMAT_12_HOUR } from '@/foundation/format/dateFormats';
import { siteColors } from '@/styles/appColors';

/** "9:00 am-11:00 am" */
export const timesOf = ({ startTime, endTime }: StartAndEndTime, between = '-'): string =>
  [startTime, endTime].map((moment) => moment.format(SHORT_TIME_FORMAT_12_HOUR)).join(between);

interface BookInspectionTimeCardProps {
  /** Its place in the list. */
  index: number;
  timeslot: StartAndEndTime;
  onPress: (timeslot: StartAndEndTime) => void;
  /** Marks the card of the same times, whatever their day. */
  selectedTimeSlot?: StartAndEndTime;
}

/** One free time to choose. */
export function BookInspectionTimeCard({
  index,
  timeslot,
  onPress,
  selectedTimeSlot,
}: BookInspectionTimeCardProps) {
  const times = timesOf(timeslot);
  const isSelected = selectedTimeSlot !== undefined && timesOf(selectedTimeSlot) === times;
  return (
    <PressableChoice
      role="radio"
      aria-checked={isSelected}
      onPress={() => onPress(timeslot)}
      style={({ pressed }) => [
        styles.card,
        index > 0 && styles.further,
        (isSelected || pressed) && styles.selected,
      ]}
    >
      <PlainText selectable={false} style={styles.times}>
        {times}
      </PlainText>
    </PressableChoice>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    paddingVertical: 14,
    borderWidth: 1,
    borderColor: siteColors.lighterGrey,
    borderRadius: 9,
    backgroundColor: siteColors.white,
  },
  further: { marginTop: 8 },
  selected: { borderColor: siteColors.darkBlue, backgroundColor: siteColors.veryLightBlue },
  times: { color: siteColors.black, fontSize: 16 },
});
