import { StyleSheet, View } from 'react-native';
import { Shimmer } from '@/components/display/Shimmer';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { percentChange } from '@/figures/amounts';
import type { CompanyFigures } from '@/figures/ownerStats';
import type { Period } from '@/figures/periods';
import { SUB_BODY_REGULAR, SUB_BODY_SEMI_BOLD, SUB_TITLE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { figureText } from '../Summary';
import { useHidesAmounts } from '../useHidesAmounts';
import { Block } from './Block';

const cards = [
  { field: 'revenue', title: 'Revenue' },
  { field: 'inspections', title: 'Inspections' },
  { field: 'avgFee', title: 'Average Fee' },
] as const;

/** The period's figures beside those of the period before; a skeleton without `data`. */
export function VsLast({ data, timePeriod }: { data?: CompanyFigures; timePeriod: Period }) {
  const currencyLabel = useCurrencyLabel();
  const hidesAmounts = useHidesAmounts();
  const shown = cards.filter(({ field }) => !hidesAmounts || field === 'inspections');
  return (
    <Block title={`VS. LAST ${timePeriod.toUpperCase()}`}>
      <View aria-busy={!data} style={styles.row}>
        {shown.map(({ field, title }) =>
          data ? (
            <View key={field} role="group" aria-label={title} style={[styles.cell, styles.card]}>
              <QavText type={SUB_BODY_REGULAR}>{title}</QavText>
              <QavText type={SUB_TITLE}>{figureText(data.current, field, currencyLabel)}</QavText>
              <Badge change={percentChange(data.current[field], data.previous[field])} />
            </View>
          ) : (
            <Shimmer key={field} style={styles.cell} />
          ),
        )}
      </View>
    </Block>
  );
}

const rising = {
  icon: 'MaterialIcons/arrow-upward',
  word: 'Up',
  color: siteColors.darkGreen,
  ground: siteColors.lighterGreen,
} as const;
const falling = {
  icon: 'MaterialIcons/arrow-downward',
  word: 'Down',
  color: siteColors.darkerRed,
  ground: siteColors.lighterRed,
} as const;

function Badge({ change }: { change?: number }) {
  if (change === undefined) return null;
  const { icon, word, color, ground } = change >= 1 ? rising : falling;
  const text = `${Math.abs(change)}%`;
  return (
    <View
      accessible
      role="img"
      aria-label={`${word} ${text}`}
      style={[styles.badge, { backgroundColor: ground }]}
    >
      <Icon name={icon} size={14} color={color} />
      <QavText type={SUB_BODY_SEMI_BOLD} style={{ color }}>
        {text}
      </QavText>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  cell: { flex: 1, height: 96 },
  card: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1,
    borderColor: siteColors.mercuryGrey,
    borderRadius: 4,
  },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 11,
  },
});
