import { type ComponentRef, type Ref, useEffect, useRef } from 'react';
import { type KeyDownEvent, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { useNow } from '@/components/hooks/useNow';
import { PlainText } from '@/components/text/PlainText';
import { CALENDAR_STRIP_LOCAL_CONFIG } from '@/foundation/constants/appConstants';
import type { Moment } from '@/foundation/format/dates';
import { siteColors } from '@/styles/appColors';

export interface DayStyle {
  dateNameStyle?: TextStyle;
  dateNumberStyle?: TextStyle;
  dateContainerStyle?: ViewStyle;
}

interface DayGridProps {
  /** The first day of the first week. */
  from: Moment;
  weeks?: number;
  selected: Moment;
  onSelect: (day: Moment) => void;
  /** The user wants the day so many days after the selected one, by the keyboard or a screen reader. */
  onMove: (days: number) => void;
  isDisabled?: (day: Moment) => boolean;
  /** Puts a dot under the day. */
  isMarked?: (day: Moment) => boolean;
  /** Fades a day that can be chosen all the same. */
  isFaint?: (day: Moment) => boolean;
  /** Where the letter of the weekday stands. */
  names?: 'above' | 'inside';
  todayStyle?: DayStyle;
  /** In place of `todayStyle`. */
  dayStyle?: (day: Moment) => DayStyle | undefined;
}

const prominent: DayStyle = {
  dateNameStyle: { color: siteColors.blue500 },
  dateNumberStyle: { color: siteColors.blue500 },
  dateContainerStyle: { backgroundColor: siteColors.veryLightBlue },
};

const SEVEN = [0, 1, 2, 3, 4, 5, 6];
const nameOf = (day: Moment) => CALENDAR_STRIP_LOCAL_CONFIG.weekdaysShort[day.day()];

const steps: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 };

/** Days to choose from, a row for each week: a strip of one week as well as a whole month. */
export function DayGrid({
  from,
  weeks = 1,
  names = 'above',
  onMove,
  todayStyle = prominent,
  dayStyle,
  ...rest
}: DayGridProps) {
  const today = useNow('day');
  const styleOf = dayStyle ?? ((day: Moment) => (day.isSame(today, 'day') ? todayStyle : undefined));
  const selectedDay = useRef<ComponentRef<typeof View>>(null);
  const isTurning = useRef(false);
  const turn = (event: KeyDownEvent) => {
    const days = steps[event.nativeEvent.key];
    if (!days) return;
    event.preventDefault();
    isTurning.current = true;
    onMove(days);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the focus goes with the day to which an arrow key leads
  useEffect(() => {
    if (isTurning.current) selectedDay.current?.focus();
    isTurning.current = false;
  }, [rest.selected]);
  return (
    <View role="radiogroup" aria-label="Day" onKeyDown={turn}>
      {names === 'above' && (
        <View aria-hidden style={styles.week}>
          {SEVEN.map((index) => (
            <View key={index} style={styles.column}>
              <PlainText selectable={false} style={styles.name}>
                {nameOf(from.add(index, 'day'))}
              </PlainText>
            </View>
          ))}
        </View>
      )}
      {SEVEN.slice(0, weeks).map((week) => (
        <View key={week} style={styles.week}>
          {SEVEN.map((index) => (
            <Day
              key={index}
              day={from.add(week * 7 + index, 'day')}
              {...rest}
              selectedDay={selectedDay}
              onMove={onMove}
              names={names}
              dayStyle={styleOf}
            />
          ))}
        </View>
      ))}
    </View>
  );
}

const otherWeeks = [
  { name: 'later', label: 'Next week', days: 7 },
  { name: 'earlier', label: 'Previous week', days: -7 },
];

function Day({
  day,
  selected,
  selectedDay,
  onSelect,
  onMove,
  isDisabled,
  isMarked,
  isFaint,
  names,
  dayStyle,
}: Omit<DayGridProps, 'from' | 'weeks' | 'todayStyle'> & {
  day: Moment;
  selectedDay: Ref<ComponentRef<typeof View>>;
}) {
  const isSelected = day.isSame(selected, 'day');
  const isOut = isDisabled?.(day);
  const special = dayStyle?.(day);
  return (
    <View style={styles.column}>
      <PressableChoice
        ref={isSelected ? selectedDay : undefined}
        role="radio"
        aria-label={day.format('dddd, MMMM D')}
        aria-checked={isSelected}
        disabled={isOut}
        onPress={() => onSelect(day)}
        accessibilityActions={otherWeeks}
        onAccessibilityAction={({ nativeEvent }) =>
          onMove(otherWeeks.find(({ name }) => name === nativeEvent.actionName)?.days ?? 0)
        }
        style={[
          styles.day,
          names === 'inside' && styles.tall,
          special?.dateContainerStyle,
          isSelected && styles.selected,
          (isOut || isFaint?.(day)) && !isSelected && styles.faint,
        ]}
      >
        {names === 'inside' && (
          <PlainText
            selectable={false}
            style={[styles.name, special?.dateNameStyle, isSelected && styles.white]}
          >
            {nameOf(day)}
          </PlainText>
        )}
        <PlainText
          selectable={false}
          style={[styles.number, special?.dateNumberStyle, isSelected && styles.white]}
        >
          {day.date()}
        </PlainText>
      </PressableChoice>
      {isMarked && <View style={[styles.dot, isMarked(day) && styles.marked]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  week: { flexDirection: 'row' },
  column: { flex: 1, alignItems: 'center' },
  day: { alignItems: 'center', justifyContent: 'center', width: 38, height: 38, borderRadius: 19 },
  tall: { width: 42, height: 60, borderRadius: 21 },
  selected: { backgroundColor: siteColors.blue500 },
  faint: { opacity: 0.4 },
  name: { color: siteColors.mediumGrey, fontSize: 14, lineHeight: 20, fontWeight: '600' },
  number: { color: siteColors.black, fontSize: 20, lineHeight: 24, fontWeight: '700' },
  white: { color: siteColors.white },
  dot: { width: 5, height: 5, marginTop: 2, marginBottom: 3, borderRadius: 3 },
  marked: { backgroundColor: siteColors.blue500 },
});
