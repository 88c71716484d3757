import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { LoadFailed } from '@/components/display/LoadFailed';
import { useFetched } from '@/components/hooks/useFetched';
import { useNow } from '@/components/hooks/useNow';
import { loadMyCompanyData, loadMyCompanySummaryData } from '@/figures/ownerStats';
import { chipsOf, type Period, periods } from '@/figures/periods';
import { OWNER_STACK_TYPE_INSPECTORS, OWNER_STACK_WEEK } from '@/foundation/constants/appConstants';
import { LIST_OF_APPOINTMENTS_SCREEN } from '@/foundation/constants/routeNames';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { useIsShown } from '@/navigation/headers/TopTabs';
import { moveTo, type Navigation } from '@/navigation/moves';
import { useAppDispatch } from '@/store/selectors';
import { setCalendar } from '@/store/slices';
import { PeriodChipRow } from '../PeriodChipRow';
import { PeriodHeader } from '../PeriodHeader';
import { Summary } from '../Summary';
import { Block } from './Block';
import { TopMetrics } from './TopMetrics';
import { VsLast } from './VsLast';

/** The owner's dashboard. Its figures are loaded again whenever it comes into view. */
export function MyCompany() {
  const [period, setPeriod] = useState<Period>(OWNER_STACK_WEEK);
  const isShown = useIsShown();
  const today = useNow('day');
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <PeriodHeader period={period} onChange={setPeriod} caption={periods[period].caption(today)} />
      {isShown && <PeriodView key={`${period} ${today.format(DATE_FORMAT)}`} period={period} />}
    </ScrollView>
  );
}

function PeriodView({ period }: { period: Period }) {
  const { answer, hasFailed, retry } = useFetched(loadMyCompanyData, period);
  if (hasFailed) return <LoadFailed onRetry={retry} />;
  return (
    <>
      <VsLast data={answer} timePeriod={period} />
      <PartSummary period={period} />
      <TopMetrics data={answer} timePeriod={period} />
    </>
  );
}

/** The figures of one day, week, month or quarter of the period. */
function PartSummary({ period }: { period: Period }) {
  const [parts] = useState(() => chipsOf(period, dayjs()));
  const [chip, setChip] = useState(parts.current);
  const { answer, isLoading, hasFailed, retry } = useFetched(loadMyCompanySummaryData, chip);
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const openList = () => {
    // The list shows the week of the calendar's day.
    if (period === OWNER_STACK_WEEK) dispatch(setCalendar({ selectedDate: dayjs() }));
    moveTo(navigation, LIST_OF_APPOINTMENTS_SCREEN, {
      tabActive: OWNER_STACK_TYPE_INSPECTORS,
      nameOfStat: period,
    });
  };
  return (
    <Block
      title={periods[period].title}
      caption={chip.caption}
      link={{ text: 'List of appointments', onPress: openList }}
    >
      <PeriodChipRow
        parts={parts}
        selected={chip}
        onSelect={(tapped) => (tapped === chip ? retry() : setChip(tapped))}
      />
      {hasFailed ? <LoadFailed onRetry={retry} /> : <Summary totals={isLoading ? undefined : answer} />}
    </Block>
  );
}

const styles = StyleSheet.create({ page: { width: '100%', maxWidth: 720, alignSelf: 'center' } });
