import { StyleSheet, View } from 'react-native';
import { useNow } from '@/components/hooks/useNow';
import { useSwipeToTurn } from '@/components/hooks/useSwipeToTurn';
import { DayGrid } from '@/components/inputs/DayGrid';
import { PlainText } from '@/components/text/PlainText';
import type { Moment } from '@/foundation/format/dates';
import { device } from '@/platform/device';
import { siteColors } from '@/styles/appColors';

interface WeekStripProps {
  selected: Moment;
  onSelect: (day: Moment) => void;
  /** The first and the last day that can be chosen, by a tap, a swipe or a key. */
  firstDay?: Moment;
  lastDay?: Moment;
  /** For a page that names the selected day itself. */
  hidesMonth?: boolean;
  /** A swipe or a key can lead to days that are over. */
  movesBack?: boolean;
}

/**
 * The week of the selected day, from Sunday. A swipe leads to the same day of another week, the arrow keys to
 * the days beside it. Days that are over cannot be tapped.
 */
export function WeekStrip({ selected, onSelect, firstDay, lastDay, hidesMonth, movesBack }: WeekStripProps) {
  const today = useNow('day').startOf('day');
  const first = firstDay?.isAfter(today) ? firstDay : today;
  const isLate = (day: Moment) => lastDay !== undefined && day.isAfter(lastDay, 'day');
  const isOut = (day: Moment) => day.isBefore(first, 'day') || isLate(day);
  const move = (days: number) => {
    const wanted = selected.add(days, 'day');
    const early = lastDay && isLate(wanted) ? lastDay : wanted;
    const day = early.isBefore(first, 'day') && !movesBack ? first : early;
    if ((movesBack || !isOut(day)) && !day.isSame(selected, 'day')) onSelect(day);
  };
  const swipe = useSwipeToTurn((direction) => move(direction === 'left' ? 7 : -7));
  return (
    <View
      {...swipe.handlers}
      style={[styles.strip, !hidesMonth && { height: device.isTablet() ? 120 : 100 }, swipe.style]}
    >
      {!hidesMonth && (
        <PlainText role="heading" selectable={false} style={styles.month}>
          {selected.format('MMMM YYYY')}
        </PlainText>
      )}
      <DayGrid
        from={selected.startOf('week')}
        names="inside"
        selected={selected}
        onSelect={onSelect}
        onMove={move}
        // A selected day that is over keeps the keyboard's focus.
        isDisabled={(day) => isOut(day) && !day.isSame(selected, 'day')}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { justifyContent: 'space-between', paddingVertical: 4, userSelect: 'none' },
  month: { color: siteColors.black, fontSize: 16, fontWeight: 'bold', textAlign: 'center' },
});
