import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { FadeIn } from '@/components/display/FadeIn';
import { LoadFailed } from '@/components/display/LoadFailed';
import { Shimmer } from '@/components/display/Shimmer';
import { lightContentStatusBarScreen } from '@/components/display/statusBarScreens';
import { useSwipeToTurn } from '@/components/hooks/useSwipeToTurn';
import { DayGrid } from '@/components/inputs/DayGrid';
import type { AppointmentRow } from '@/figures/ownerStats';
import { asPeriod } from '@/figures/periods';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { groupByDay } from '@/foundation/format/dayGroups';
import { useStackParams } from '@/navigation/stackParams';
import { siteColors } from '@/styles/appColors';
import { PeriodChipRow } from '../PeriodChipRow';
import { PeriodHeader } from '../PeriodHeader';
import { Summary } from '../Summary';
import { useHidesAmounts } from '../useHidesAmounts';
import { AppointmentFilter } from './AppointmentFilter';
import { AppointmentList } from './AppointmentList';
import { useAppointments } from './useAppointments';

/** The company's appointments of a week, or of one part of this month, quarter or year. */
export function ListOfAppointments() {
  const { nameOfStat } = useStackParams<{ nameOfStat: string }>();
  const list = useAppointments(asPeriod(nameOfStat));
  const { answer, week } = list;
  const hidesAmounts = useHidesAmounts();
  return lightContentStatusBarScreen(
    <SafeAreaView edges={['bottom']} style={styles.page}>
      <PeriodHeader
        period={list.period}
        onChange={list.choosePeriod}
        text={list.text}
        caption={list.caption}
      />
      <View style={styles.picker}>
        {week ? (
          <Week {...week} appointments={answer?.appointments} onSelect={list.chooseDay} />
        ) : (
          <PeriodChipRow parts={list.parts} selected={list.chip} onSelect={list.chooseChip} />
        )}
      </View>
      <View style={styles.summaryRow}>
        <View style={styles.summary}>
          {(answer || !list.hasFailed) && <Summary totals={answer?.totals} />}
        </View>
        <AppointmentFilter applied={list.applied} onApply={list.apply} />
      </View>
      {list.hasFailed && <LoadFailed onRetry={list.retry} />}
      {answer ? (
        <AppointmentList
          appointments={answer.appointments}
          selectedDay={week?.day}
          hidesAmounts={hidesAmounts}
        />
      ) : (
        !list.hasFailed && <Shimmer style={styles.shimmer} />
      )}
    </SafeAreaView>,
  );
}

interface WeekProps {
  start: Moment;
  day: Moment;
  appointments?: readonly AppointmentRow[];
  onSelect: (day: Moment) => void;
}

function Week({ start, day, appointments = [], onSelect }: WeekProps) {
  const marked = groupByDay(appointments);
  const move = (days: number) => onSelect(day.add(days, 'day'));
  const swipe = useSwipeToTurn((direction) => move(direction === 'left' ? 7 : -7));
  return (
    <View {...swipe.handlers} style={swipe.style}>
      <FadeIn durationMs={1000} shows={start.format(DATE_FORMAT)}>
        <DayGrid
          from={start}
          names="inside"
          selected={day}
          onSelect={onSelect}
          onMove={move}
          isMarked={(shown) => marked.has(shown.format(DATE_FORMAT))}
        />
      </FadeIn>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  picker: { paddingHorizontal: 12 },
  summaryRow: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 69,
    paddingRight: 12,
    borderBottomWidth: 1,
    borderColor: siteColors.lighterGrey,
  },
  summary: { flex: 1 },
  shimmer: { height: 120, margin: 16 },
});
