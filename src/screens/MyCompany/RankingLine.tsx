import { StyleSheet, View } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { shareOf, wholeAmount } from '@/figures/amounts';
import type { Ranking, RankingRow } from '@/figures/ownerStats';
import {
  OWNER_STACK_TYPE_AGENTS,
  OWNER_STACK_TYPE_INSPECTORS,
  OWNER_STACK_TYPE_SERVICES,
} from '@/foundation/constants/appConstants';
import { BODY_REGULAR, BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { getInitials } from '@/foundation/format/formatters';
import { siteColors } from '@/styles/appColors';
import { useHidesAmounts } from './useHidesAmounts';

export const rankings: readonly { ranking: Ranking; title: string; heading: string }[] = [
  { ranking: OWNER_STACK_TYPE_INSPECTORS, title: 'Inspectors', heading: 'INSPECTOR' },
  { ranking: OWNER_STACK_TYPE_AGENTS, title: 'Agents', heading: 'AGENTS' },
  { ranking: OWNER_STACK_TYPE_SERVICES, title: 'Services', heading: 'SERVICE' },
];

interface RankingLineProps {
  row: RankingRow;
  /** The period's revenue. */
  whole: number;
  currencyLabel: string;
  /** Counted from 1. With it the row shows its whole name and its count; without, it is one line of the top five. */
  position?: number;
}

export function RankingLine({
  row: { name, count, revenue },
  whole,
  currencyLabel,
  position,
}: RankingLineProps) {
  const share = shareOf(revenue, whole);
  const percent = `${share.toFixed(2)}%`;
  const amount = useHidesAmounts() ? '' : wholeAmount(revenue, currencyLabel);
  const spoken = position
    ? [`${position}. ${name}`, percent, `${count} inspections`, amount]
    : [name, percent, amount];
  return (
    <View
      accessible
      role="group"
      aria-label={spoken.filter(Boolean).join(', ')}
      style={position ? styles.full : undefined}
    >
      {position ? <QavText type={BODY_SEMI_BOLD}>{`${position}. ${name}`}</QavText> : null}
      <View style={[styles.line, position ? styles.indented : undefined]}>
        {position ? null : (
          <QavText type={BODY_SEMI_BOLD} numberOflines={1} style={styles.name}>
            {name.trim() && getInitials(name)}
          </QavText>
        )}
        <QavText type={BODY_REGULAR} style={styles.percent}>
          {percent}
        </QavText>
        <View style={position ? styles.wideTrack : styles.track}>
          <View style={[styles.bar, { width: Math.min(Math.max(share, 0), 100) }]} />
        </View>
        {position ? (
          <QavText type={BODY_REGULAR} style={rankingColumns.count}>
            {count}
          </QavText>
        ) : null}
        {amount ? (
          <QavText type={BODY_SEMI_BOLD} style={position ? rankingColumns.revenue : styles.amount}>
            {amount}
          </QavText>
        ) : null}
      </View>
    </View>
  );
}

/** Shared with the headings of the full metrics. */
export const rankingColumns = StyleSheet.create({
  count: { width: 66, textAlign: 'center' },
  revenue: { minWidth: 80, textAlign: 'right' },
});

const styles = StyleSheet.create({
  full: {
    marginHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderColor: siteColors.borderGreyE9,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  indented: { paddingLeft: 16 },
  name: { flex: 1 },
  percent: { width: 58 },
  track: { width: 100 },
  wideTrack: { flex: 1 },
  bar: { maxWidth: '100%', height: 16, backgroundColor: siteColors.blue500 },
  amount: { minWidth: 62, textAlign: 'right' },
});
