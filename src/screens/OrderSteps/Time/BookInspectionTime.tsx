import { ScrollView, StyleSheet, View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { LoadFailed } from '@/components/display/LoadFailed';
import { SelectField } from '@/components/inputs/SelectField';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, SUB_TITLE_SEMI_BOLD, TITLE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { stepStyles } from '../../shared/stepStyles';
import { WeekStrip } from '../../shared/WeekStrip';
import type { OrderStepProps } from '../useOrderStep';
import { BookInspectionTimeCard, timesOf } from './BookInspectionTimeCard';
import { useBookInspectionTime } from './useBookInspectionTime';

type Booking = ReturnType<typeof useBookInspectionTime>;

/** The step that sets when the inspection takes place. */
export function BookInspectionTime(props: OrderStepProps) {
  const booking = useBookInspectionTime(props);
  return (
    <View style={stepStyles.page}>
      <View style={styles.top}>
        <QavText role="heading" type={TITLE}>
          Book an inspection time
        </QavText>
        <WeekStrip selected={booking.day} onSelect={booking.chooseDay} />
      </View>
      <ScrollView contentContainerStyle={stepStyles.content}>
        {booking.choosesFreely ? <AnyTime {...booking} /> : <FreeTimes {...booking} />}
      </ScrollView>
      <FooterButton
        label={booking.isEdit ? 'Done' : 'Next'}
        disabled={!booking.canFinish}
        action={booking.finish}
      />
    </View>
  );
}

const FreeTimes = ({ currentSlot, freeTimes, retry, slot, choose, override }: Booking) => (
  <>
    {currentSlot && (
      <QavText type={BODY_REGULAR}>{`Current inspection time: ${timesOf(currentSlot)}`}</QavText>
    )}
    {retry && <LoadFailed onRetry={retry} />}
    {freeTimes && (
      <QavText type={SUB_TITLE_SEMI_BOLD}>
        {freeTimes.length ? 'Available timeslots' : 'No timeslot available'}
      </QavText>
    )}
    {freeTimes && freeTimes.length > 0 && (
      <View role="radiogroup" aria-label="Available timeslots">
        {freeTimes.map((timeslot, index) => (
          <BookInspectionTimeCard
            key={timeslot.startTime.valueOf()}
            index={index}
            timeslot={timeslot}
            selectedTimeSlot={slot}
            onPress={choose}
          />
        ))}
      </View>
    )}
    <QavText style={styles.link} onPress={() => override(true)}>
      Override availability
    </QavText>
  </>
);

const AnyTime = ({ startTimes, firstOfWorkday, slot, chooseStart, isOffline, override }: Booking) => (
  <>
    <QavText type={SUB_TITLE_SEMI_BOLD}>Choose a timeslot</QavText>
    <SelectField
      label="Inspection Time"
      placeholder="Select a timeslot..."
      items={startTimes.map(({ label }) => ({ label, value: label }))}
      value={slot && timesOf(slot, ' - ')}
      otherText={slot && timesOf(slot, ' - ')}
      openAt={firstOfWorkday?.label}
      onValueChange={chooseStart}
    />
    {!isOffline && (
      <QavText style={styles.link} onPress={() => override(false)}>
        Cancel timeslot override
      </QavText>
    )}
  </>
);

const styles = StyleSheet.create({
  top: { gap: 8, paddingTop: 8, paddingHorizontal: 16 },
  link: { alignSelf: 'center', padding: 8, color: siteColors.blue500, fontSize: 16 },
});
