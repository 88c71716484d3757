import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { NothingFound } from '@/components/display/NothingFound';
import { Shimmer } from '@/components/display/Shimmer';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { QavText } from '@/components/text/QavText';
import type { CompanyFigures, Ranking } from '@/figures/ownerStats';
import type { Period } from '@/figures/periods';
import { OWNER_STACK_TYPE_INSPECTORS } from '@/foundation/constants/appConstants';
import { SUB_BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { FULL_MATRIX_SCREEN } from '@/foundation/constants/routeNames';
import { moveTo, type Navigation } from '@/navigation/moves';
import { siteColors } from '@/styles/appColors';
import { RankingLine, rankings } from '../RankingLine';
import { Block } from './Block';

/** The five best of each ranking; a skeleton without `data`. */
export function TopMetrics({ data, timePeriod }: { data?: CompanyFigures; timePeriod: Period }) {
  const [tabActive, setActive] = useState<Ranking>(OWNER_STACK_TYPE_INSPECTORS);
  const currencyLabel = useCurrencyLabel();
  const navigation = useNavigation<Navigation>();
  const onPress = () => moveTo(navigation, FULL_MATRIX_SCREEN, { tabActive, timePeriod });
  return (
    <Block title="TOP 5 METRICS" link={data && { text: 'Full Metrics', onPress }}>
      <View style={styles.row}>
        {rankings.map(({ ranking, title }) => (
          <PressableChoice
            key={ranking}
            role="radio"
            aria-checked={ranking === tabActive}
            onPress={() => setActive(ranking)}
            style={[styles.button, ranking === tabActive && styles.active]}
          >
            <QavText type={SUB_BODY_SEMI_BOLD} selectable={false} style={styles.label}>
              {title.toUpperCase()}
            </QavText>
          </PressableChoice>
        ))}
      </View>
      {data ? (
        data.rankings[tabActive].slice(0, 5).map((row, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: rows have no id, and two can bear one name
          <RankingLine key={index} row={row} whole={data.current.revenue} currencyLabel={currencyLabel} />
        ))
      ) : (
        <Shimmer />
      )}
      {data?.rankings[tabActive].length === 0 && <NothingFound text="No record found" />}
    </Block>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  button: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    height: 40,
    borderWidth: 1,
    borderColor: siteColors.lighterGrey,
    borderRadius: 5,
  },
  active: { borderColor: siteColors.blue500, backgroundColor: siteColors.veryLightBlue },
  label: { color: siteColors.blue500 },
});
