import { useRef } from 'react';
import {
  type KeyDownEvent,
  PanResponder,
  Platform,
  Pressable,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { PlainText } from '@/components/PlainText';
import { CALENDAR_STRIP_LOCAL_CONFIG } from '@/foundation/appConstants';
import { dayjs, type Moment } from '@/foundation/dates';
import { device } from '@/platform/device';
import { siteColors } from '@/styles/appColors';

interface DayStyle {
  dateNameStyle: TextStyle;
  dateNumberStyle: TextStyle;
  dateContainerStyle: ViewStyle;
}

/** Today stands out; any other day has the strip's own look. */
export const handleCalendarCustomDateStyle = (day: Moment): DayStyle | undefined =>
  day.isSame(dayjs(), 'day')
    ? {
        dateNameStyle: { color: siteColors.blue500 },
        dateNumberStyle: { color: siteColors.blue500 },
        dateContainerStyle: { backgroundColor: siteColors.veryLightBlue },
      }
    : undefined;

interface WeekStripProps {
  selected: Moment;
  onSelect: (day: Moment) => void;
}

// The place is a day's key: an arrow key that leads to another week keeps the focus on its weekday.
const WEEKDAYS = CALENDAR_STRIP_LOCAL_CONFIG.weekdaysShort.map((name, weekday) => ({ name, weekday }));

/** In points, before a movement counts as a swipe and not as a tap. */
const SWIPE = 30;

/**
 * The week of the selected day, from Sunday. A swipe leads to the same day of another week, the arrow keys to
 * the days beside it. Days that are over cannot be chosen.
 */
export function WeekStrip({ selected, onSelect }: WeekStripProps) {
  const today = dayjs().startOf('day');
  const move = (days: number) => {
    const wanted = selected.add(days, 'day');
    const day = wanted.isBefore(today) ? today : wanted;
    if (!day.isSame(selected, 'day')) onSelect(day);
  };
  const latestMove = useRef(move);
  latestMove.current = move;
  const pan = useRef(
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) =>
        Math.abs(dx) > SWIPE && Math.abs(dx) > Math.abs(dy),
      onPanResponderRelease: (_, { dx }) => latestMove.current(dx < 0 ? 7 : -7),
    }),
  ).current;
  const turn = ({ nativeEvent: { key } }: KeyDownEvent) => {
    if (key === 'ArrowLeft' || key === 'ArrowRight') move(key === 'ArrowLeft' ? -1 : 1);
  };

  const sunday = selected.startOf('day').subtract(selected.day(), 'day');
  return (
    <View
      {...pan.panHandlers}
      onKeyDown={turn}
      style={[styles.strip, { height: device.isTablet() ? 120 : 100 }]}
    >
      <PlainText role="heading" selectable={false} style={styles.month}>
        {selected.format('MMMM YYYY')}
      </PlainText>
      <View role="radiogroup" aria-label="Day" style={styles.week}>
        {WEEKDAYS.map(({ name, weekday }) => {
          const day = sunday.add(weekday, 'day');
          const isSelected = day.isSame(selected, 'day');
          const isOver = day.isBefore(today);
          const special = handleCalendarCustomDateStyle(day);
          return (
            <Pressable
              key={weekday}
              role="radio"
              aria-label={day.format('dddd, MMMM D')}
              aria-checked={isSelected}
              disabled={isOver}
              onPress={() => onSelect(day)}
              accessibilityActions={[
                { name: 'later', label: 'Next week' },
                { name: 'earlier', label: 'Previous week' },
              ]}
              onAccessibilityAction={({ nativeEvent }) => move(nativeEvent.actionName === 'later' ? 7 : -7)}
              style={[
                styles.day,
                special?.dateContainerStyle,
                isSelected && styles.selected,
                isOver && styles.over,
              ]}
            >
              <PlainText
                selectable={false}
                style={[styles.name, special?.dateNameStyle, isSelected && styles.white]}
              >
                {name}
              </PlainText>
              <PlainText
                selectable={false}
                style={[styles.number, special?.dateNumberStyle, isSelected && styles.white]}
              >
                {day.date()}
              </PlainText>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    justifyContent: 'space-between',
    paddingVertical: 4,
    userSelect: 'none',
    // the browser keeps the vertical movements only
    ...(Platform.OS === 'web' && ({ touchAction: 'pan-y' } as ViewStyle)),
  },
  month: { color: siteColors.black, fontSize: 16, fontWeight: 'bold', textAlign: 'center' },
  week: { flexDirection: 'row', justifyContent: 'space-around' },
  day: { alignItems: 'center', justifyContent: 'center', width: 42, height: 60, borderRadius: 21 },
  selected: { backgroundColor: siteColors.blue500 },
  over: { opacity: 0.4 },
  name: { color: siteColors.darkGrey, fontSize: 12, lineHeight: 18 },
  number: { color: siteColors.black, fontSize: 18, lineHeight: 24, fontWeight: 'bold' },
  white: { color: siteColors.white },
});
