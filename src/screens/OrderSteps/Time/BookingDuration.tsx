import { View } from 'react-native';
import { durationText } from '@/calendar/timeSlots/scheduleTimeHelpers';
import { FooterButton } from '@/components/buttons/FooterButton';
import { BlankComponent } from '@/components/display/BlankComponent';
import { SelectField } from '@/components/inputs/SelectField';
import { QavText } from '@/components/text/QavText';
import { TITLE } from '@/foundation/constants/componentTypes';
import { stepStyles } from '../../shared/stepStyles';
import type { OrderStepProps } from '../useOrderStep';
import { useBookingDuration } from './useBookingDuration';

/** The step that sets how long the inspection takes. */
export function BookingDuration(props: OrderStepProps) {
  const { isLoading, isInSheet, duration, choices, choose, goOn } = useBookingDuration(props);
  return (
    <View style={stepStyles.page}>
      {isLoading && isInSheet ? (
        <BlankComponent />
      ) : (
        <View style={stepStyles.content}>
          <QavText role="heading" type={TITLE}>
            {'How long will this\ninspection take?'}
          </QavText>
          <SelectField
            label="Duration"
            placeholder="Select duration..."
            items={choices}
            value={String(duration)}
            // shown when the duration of the order is not among the choices
            otherText={duration ? durationText(duration) : undefined}
            onValueChange={choose}
          />
        </View>
      )}
      <FooterButton label="Next" disabled={!duration} action={goOn} />
    </View>
  );
}
