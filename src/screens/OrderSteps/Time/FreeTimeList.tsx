import { use } from 'react';
import { View } from 'react-native';
import type { StartAndEndTime } from '@/calendar/timeSlots/availableTimeSlots';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { QavText } from '@/components/text/QavText';
import { SpokenText } from '@/components/text/SpokenText';
import * as looks from '@/foundation/constants/componentTypes';
import { NO_CONNECTION } from '@/orders/outcome';
import { BookInspectionTimeCard } from './BookInspectionTimeCard';

interface FreeTimeListProps {
  heading: string;
  note?: string;
  /** Undefined while they are not known. */
  slots: readonly StartAndEndTime[] | undefined;
  chosen: StartAndEndTime | undefined;
  onChoose: (slot: StartAndEndTime) => void;
}

/** The free times of a day, for a step that needs them from the office. Offline it says so. */
export function FreeTimeList({ heading, note, slots, chosen, onChoose }: FreeTimeListProps) {
  const isOffline = use(GlobalContext).isOnline === false;
  return (
    <>
      {isOffline && <SpokenText type={looks.ORDER_DETAILS_CARD_VALUE}>{NO_CONNECTION}</SpokenText>}
      {slots?.length === 0 && !isOffline && (
        <QavText type={looks.SUB_TITLE_SEMI_BOLD}>No timeslot available</QavText>
      )}
      {slots && slots.length > 0 && (
        <>
          <View>
            <QavText type={looks.SUB_TITLE_SEMI_BOLD}>{heading}</QavText>
            {note ? <QavText type={looks.LABEL_REGULAR_ITALIC}>{note}</QavText> : null}
          </View>
          <View role="radiogroup" aria-label="Available timeslots">
            {slots.map((timeslot, index) => (
              <BookInspectionTimeCard
                key={timeslot.startTime.valueOf()}
                index={index}
                timeslot={timeslot}
                selectedTimeSlot={chosen}
                onPress={onChoose}
              />
            ))}
          </View>
        </>
      )}
    </>
  );
}
