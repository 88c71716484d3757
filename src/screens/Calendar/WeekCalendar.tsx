import { useEffect, useState } from 'react';
import { Animated, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { SmallButton } from '@/components/buttons/SmallButton';
import { useSwipeToTurn } from '@/components/hooks/useSwipeToTurn';
import { DayGrid } from '@/components/inputs/DayGrid';
import type { Moment } from '@/foundation/format/dates';
import { siteColors } from '@/styles/appColors';

interface WeekCalendarProps {
  selected: Moment;
  onSelect: (day: Moment) => void;
  isMarked: (day: Moment) => boolean;
}

const NAMES_HEIGHT = 20;
const WEEK_HEIGHT = 48;
/** No month touches more weeks. All months get as many rows, so that the page below does not move. */
const WEEKS_OF_MONTH = 6;
/** In a lower window, such as a phone in landscape, the month does not fit between the bars: it scrolls. */
const HEIGHT_FOR_MONTH = 560;

const blueToday = { dateNumberStyle: { color: siteColors.blue500 } };

/**
 * The week of the selected day, from Monday, which opens to the whole month. A swipe sideways leads to the week or
 * the month beside it.
 */
export function WeekCalendar({ selected, onSelect, isMarked }: WeekCalendarProps) {
  const [isOpen, setOpen] = useState(false);
  const isLow = useWindowDimensions().height < HEIGHT_FOR_MONTH;
  const Frame = isLow ? ScrollView : View;
  const swipe = useSwipeToTurn(
    (direction) => {
      if (direction === 'up' || direction === 'down') setOpen(direction === 'down');
      else onSelect(selected.add(direction === 'left' ? 1 : -1, isOpen ? 'month' : 'week'));
    },
    !(isLow && isOpen),
  );
  const weeks = isOpen ? WEEKS_OF_MONTH : 1;
  const height = useHeight(NAMES_HEIGHT + weeks * WEEK_HEIGHT);
  return (
    <View {...swipe.handlers} style={[styles.calendar, isLow && styles.shrinking, swipe.style]}>
      <Frame>
        <Animated.View style={[styles.grid, { height }]}>
          <DayGrid
            from={(isOpen ? selected.startOf('month') : selected).startOf('isoWeek')}
            weeks={weeks}
            selected={selected}
            onSelect={onSelect}
            onMove={(days) => onSelect(selected.add(days, 'day'))}
            isMarked={isMarked}
            isFaint={(day) => isOpen && !day.isSame(selected, 'month')}
            todayStyle={blueToday}
          />
        </Animated.View>
      </Frame>
      <SmallButton
        aria-label={isOpen ? 'Show the week' : 'Show the month'}
        aria-expanded={isOpen}
        hitSlop={betweenDaysAndCount}
        onPress={() => setOpen(!isOpen)}
        style={styles.opener}
      >
        <View style={styles.knob} />
      </SmallButton>
    </View>
  );
}

/** Goes to each new height in a short motion. */
function useHeight(wanted: number): Animated.Value {
  const [height] = useState(() => new Animated.Value(wanted));
  useEffect(() => {
    Animated.timing(height, { toValue: wanted, duration: 200, useNativeDriver: false }).start();
  }, [height, wanted]);
  return height;
}

const betweenDaysAndCount = { top: 10, bottom: 8 };

const styles = StyleSheet.create({
  calendar: { zIndex: 1, paddingHorizontal: 8, backgroundColor: siteColors.white, userSelect: 'none' },
  shrinking: { flexShrink: 1 },
  grid: { overflow: 'hidden' },
  opener: { alignItems: 'center', paddingVertical: 6 },
  knob: { width: 40, height: 4, borderRadius: 2, backgroundColor: siteColors.greyNeutral100 },
});
