import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { Moment } from '@/foundation/format/dates';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';
import { DayGrid } from './DayGrid';

interface DatePickerProps {
  value: Moment;
  /** The chosen day, at the time of day of `value`. */
  onChange: (date: Moment) => void;
  /** The first and the last day that can be chosen. */
  min?: Moment;
  max?: Moment;
}

/** A month to pick a day from. The arrows only show another month: the value changes when a day is chosen. */
export function DatePicker({ value, onChange, min, max }: DatePickerProps) {
  // Valid only while `value` is still `from`, so that a new value shows its own month.
  const [turned, setTurned] = useState<{ from: number; month: Moment }>();
  const day = value.startOf('day').valueOf();
  const month = turned?.from === day ? turned.month : value.startOf('month');

  const isOut = (date: Moment, unit: 'day' | 'month' = 'day') =>
    Boolean((min && date.isBefore(min, unit)) || (max && date.isAfter(max, unit)));
  const choose = (date: Moment) => {
    if (isOut(date)) return;
    setTurned(undefined);
    onChange(date.hour(value.hour()).minute(value.minute()).second(value.second()));
  };
  const arrow = (label: string, icon: IconName, months: number) => {
    const target = month.add(months, 'month');
    const isDisabled = isOut(target, 'month');
    return (
      <Pressable
        role="button"
        aria-label={label}
        disabled={isDisabled}
        onPress={() => setTurned({ from: day, month: target })}
        style={styles.arrow}
      >
        <Icon name={icon} color={isDisabled ? siteColors.lighterGrey : siteColors.blue500} />
      </Pressable>
    );
  };
  return (
    <View style={styles.picker}>
      <View style={styles.head}>
        {arrow('Previous year', 'MaterialCommunityIcons/chevron-double-left', -12)}
        {arrow('Previous month', 'MaterialCommunityIcons/chevron-left', -1)}
        <PlainText aria-live="polite" selectable={false} style={styles.month}>
          {month.format('MMMM YYYY')}
        </PlainText>
        {arrow('Next month', 'MaterialCommunityIcons/chevron-right', 1)}
        {arrow('Next year', 'MaterialCommunityIcons/chevron-double-right', 12)}
      </View>
      <DayGrid
        from={month.subtract(month.day(), 'day')}
        // Always six, so that the arrows of a sheet stay under the finger.
        weeks={6}
        selected={value}
        onSelect={choose}
        onMove={(days) => choose(value.add(days, 'day'))}
        isDisabled={(date) => isOut(date)}
        isFaint={(date) => !date.isSame(month, 'month')}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  picker: { width: '100%', maxWidth: 420, alignSelf: 'center' },
  head: { flexDirection: 'row', alignItems: 'center', marginBottom: 4 },
  arrow: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
  month: { flex: 1, color: siteColors.black, fontSize: 18, fontWeight: '600', textAlign: 'center' },
});
