import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { weekStartOf } from '@/calendar/weekStart';
import { LoadFailed } from '@/components/display/LoadFailed';
import { Spinner } from '@/components/display/Spinner';
import { useSwipeToTurn } from '@/components/hooks/useSwipeToTurn';
import { DayGrid, type DayStyle } from '@/components/inputs/DayGrid';
import { QavText } from '@/components/text/QavText';
import { BODY_SEMI_BOLD, SUB_TITLE_SEMI_BOLD, TITLE } from '@/foundation/constants/componentTypes';
import type { Moment } from '@/foundation/format/dates';
import { useNoWayBack } from '@/navigation/leaving/useNoWayBack';
import {
  getWorkedTime,
  type TimeClockRecord,
  toTimeClockEntries,
  toWeekRows,
} from '@/orders/timeClock/timeClock';
import { useOfficeSettings } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { ClockButtons } from './ClockButtons';
import { TimeClockCard } from './TimeClockCard';
import { useTimeTracker } from './useTimeTracker';

const NO_TIME = 'No time clocked';

const inWeek: DayStyle = {
  dateNameStyle: { color: siteColors.white },
  dateNumberStyle: { color: siteColors.white },
  dateContainerStyle: { backgroundColor: siteColors.blue500 },
};

/** The user's own time clock, apart from any order. Only the header's cross leaves it. */
export function TimeClockOptions() {
  useNoWayBack();
  const tracker = useTimeTracker();
  const { today, day, isWeek, records, view, showDay } = tracker;
  const swipe = useSwipeToTurn((direction) => showDay(day.add(direction === 'left' ? 7 : -7, 'day')));
  const isAhead = (other: Moment) => other.isAfter(today, 'day');
  const isMarked = (other: Moment) => other.isSame(today, 'week') && !isAhead(other);
  return (
    <SafeAreaView edges={['bottom']} style={styles.page}>
      <View {...swipe.handlers} style={[styles.strip, swipe.style]}>
        <QavText type={SUB_TITLE_SEMI_BOLD} selectable={false} style={styles.centred}>
          {day.format('MMMM YYYY')}
        </QavText>
        <DayGrid
          from={weekStartOf(day, useOfficeSettings())}
          names="inside"
          selected={day}
          onSelect={showDay}
          onMove={(days) => showDay(isAhead(day.add(days, 'day')) ? today : day.add(days, 'day'))}
          isDisabled={isAhead}
          dayStyle={isWeek ? (other) => (isMarked(other) ? inWeek : undefined) : undefined}
        />
      </View>
      <View role="tablist" style={styles.views}>
        <ViewButton label="Today" isCurrent={!isWeek} onPress={() => tracker.showView(false)} />
        <ViewButton label="This week" isCurrent={isWeek} onPress={() => tracker.showView(true)} />
      </View>
      <ScrollView contentContainerStyle={styles.rows}>
        {tracker.hasFailed && <LoadFailed onRetry={tracker.reload} />}
        {records && <Records records={records} isWeek={isWeek} today={today} />}
      </ScrollView>
      <View style={styles.footer}>
        {tracker.isWaiting && <Spinner aria-label="Loading" size="large" color={siteColors.blue500} />}
        {view !== undefined && <ClockButtons view={view} clock={tracker} style={styles.clockButton} />}
      </View>
    </SafeAreaView>
  );
}

const ViewButton = ({
  label,
  isCurrent,
  onPress,
}: {
  label: string;
  isCurrent: boolean;
  onPress: () => void;
}) => (
  <Pressable
    role="tab"
    aria-selected={isCurrent}
    onPress={onPress}
    style={[styles.view, isCurrent && styles.currentView]}
  >
    <QavText type={BODY_SEMI_BOLD} selectable={false} style={isCurrent ? styles.blue : styles.grey}>
      {label}
    </QavText>
  </Pressable>
);

function Records({ records, isWeek, today }: { records: TimeClockRecord[]; isWeek: boolean; today: Moment }) {
  const [hours, minutes, seconds] = getWorkedTime(records);
  const isEmpty = !isWeek && records.length === 0;
  return (
    <>
      <QavText type={TITLE} style={[styles.total, isEmpty && styles.grey]}>
        {isEmpty ? NO_TIME : `${hours}h ${minutes}m ${seconds}s`}
      </QavText>
      {isWeek
        ? toWeekRows(records, today).map(({ key, type, dayName, seconds: worked }) => (
            <TimeClockCard
              key={key}
              recordKey={key}
              type={type}
              timeText={dayName}
              rightText={
                worked > 0
                  ? `${Math.floor(worked / 3600)} hrs   ${Math.floor(worked / 60) % 60} min`
                  : NO_TIME
              }
              labelStyle={worked <= 0 && styles.grey}
            />
          ))
        : toTimeClockEntries(records, today).map(({ key, type, timeText }) => (
            <TimeClockCard key={key} recordKey={key} type={type} timeText={timeText} />
          ))}
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  strip: { gap: 8, paddingBottom: 12, userSelect: 'none' },
  centred: { textAlign: 'center' },
  views: { flexDirection: 'row', justifyContent: 'center', gap: 8 },
  view: { paddingVertical: 10, paddingHorizontal: 20, borderRadius: 8 },
  currentView: { backgroundColor: siteColors.veryLightBlue },
  blue: { color: siteColors.blue500 },
  grey: { color: siteColors.darkGrey },
  rows: { gap: 8, paddingHorizontal: 16, paddingBottom: 16 },
  total: { paddingVertical: 24, textAlign: 'center' },
  footer: {
    height: 80,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
  },
  clockButton: { flex: 1, borderWidth: 1, borderColor: siteColors.lighterGrey },
});
