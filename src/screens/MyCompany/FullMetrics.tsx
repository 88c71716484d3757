import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { LoadFailed } from '@/components/display/LoadFailed';
import { NothingFound } from '@/components/display/NothingFound';
import { Shimmer } from '@/components/display/Shimmer';
import { lightContentStatusBarScreen } from '@/components/display/statusBarScreens';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { useFetched } from '@/components/hooks/useFetched';
import { useNow } from '@/components/hooks/useNow';
import { QavText } from '@/components/text/QavText';
import { type CompanyFigures, loadMyCompanyData, type Ranking } from '@/figures/ownerStats';
import { asPeriod, type Period } from '@/figures/periods';
import { LABEL_REGULAR } from '@/foundation/constants/componentTypes';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { TopTabs } from '@/navigation/headers/TopTabs';
import { useStackParams } from '@/navigation/stackParams';
import { siteColors } from '@/styles/appColors';
import { PeriodHeader } from './PeriodHeader';
import { RankingLine, rankingColumns, rankings } from './RankingLine';
import { Summary } from './Summary';
import { useHidesAmounts } from './useHidesAmounts';

/** A period's figures with its whole rankings. */
export function FullMetrics() {
  const { timePeriod } = useStackParams<{ timePeriod: string }>();
  const [period, setPeriod] = useState(asPeriod(timePeriod));
  const today = useNow('day').format(DATE_FORMAT);
  return lightContentStatusBarScreen(
    <SafeAreaView edges={['bottom']} style={styles.page}>
      <PeriodHeader period={period} onChange={setPeriod} />
      <Metrics key={`${period} ${today}`} period={period} />
    </SafeAreaView>,
  );
}

function Metrics({ period }: { period: Period }) {
  const { tabActive } = useStackParams<{ tabActive: string }>();
  const { answer, hasFailed, retry } = useFetched(loadMyCompanyData, period);
  const tabs = rankings.map(({ title, ...list }) => ({
    title,
    page: <RankingList {...list} data={answer} />,
  }));
  const first = Math.max(
    rankings.findIndex(({ ranking }) => ranking === tabActive),
    0,
  );
  if (hasFailed) return <LoadFailed onRetry={retry} />;
  return (
    <>
      <Summary totals={answer?.current} />
      <TopTabs tabs={tabs} first={first} swipes />
    </>
  );
}

function RankingList({
  ranking,
  heading,
  data,
}: {
  ranking: Ranking;
  heading: string;
  data?: CompanyFigures;
}) {
  const currencyLabel = useCurrencyLabel();
  const hidesAmounts = useHidesAmounts();
  return (
    <>
      <View style={styles.headings}>
        <QavText type={LABEL_REGULAR} style={styles.name}>
          {heading}
        </QavText>
        <QavText type={LABEL_REGULAR} style={rankingColumns.count}>
          # OF INSP.
        </QavText>
        {!hidesAmounts && (
          <QavText type={LABEL_REGULAR} style={rankingColumns.revenue}>
            REVENUE
          </QavText>
        )}
      </View>
      {data ? (
        <FlashList
          // The list has no controls: without a tab stop of its own the keyboard could not scroll it.
          tabIndex={0}
          data={data.rankings[ranking]}
          ListEmptyComponent={<NothingFound text="No record found" />}
          renderItem={({ item, index }) => (
            <RankingLine
              row={item}
              position={index + 1}
              whole={data.current.revenue}
              currencyLabel={currencyLabel}
            />
          )}
        />
      ) : (
        <Shimmer style={styles.shimmer} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  headings: { flexDirection: 'row', gap: 6, paddingHorizontal: 16, paddingTop: 16, paddingBottom: 4 },
  name: { flex: 1 },
  shimmer: { height: 120, margin: 16 },
});
