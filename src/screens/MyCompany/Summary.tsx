import { StyleSheet, View } from 'react-native';
import { Shimmer } from '@/components/display/Shimmer';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { QavText } from '@/components/text/QavText';
import { wholeAmount } from '@/figures/amounts';
import type { Totals } from '@/figures/ownerStats';
import { SUB_BODY_REGULAR, SUB_TITLE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { useHidesAmounts } from './useHidesAmounts';

export const figureText = (totals: Totals, field: keyof Totals, currencyLabel: string): string =>
  field === 'inspections' ? String(totals[field]) : wholeAmount(totals[field], currencyLabel);

const columns = [
  { field: 'revenue', title: 'Revenue' },
  { field: 'inspections', title: 'Inspections' },
  { field: 'avgFee', title: 'Avg. Fee' },
] as const;

interface SummaryProps {
  /** Missing while they load. */
  totals?: Totals;
}

export function Summary({ totals }: SummaryProps) {
  const hidesAmounts = useHidesAmounts();
  const currencyLabel = useCurrencyLabel();
  return (
    <View role="group" aria-label="Summary" aria-busy={!totals} style={styles.row}>
      {columns
        .filter(({ field }) => !hidesAmounts || field === 'inspections')
        .map(({ field, title }, index) => (
          <View key={field} style={[styles.column, index > 0 && styles.divided]}>
            <QavText type={SUB_BODY_REGULAR}>{title}</QavText>
            {totals ? (
              <QavText type={SUB_TITLE} style={styles.figure}>
                {figureText(totals, field, currencyLabel)}
              </QavText>
            ) : (
              <Shimmer style={styles.shimmer} />
            )}
          </View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingVertical: 12 },
  column: { flexGrow: 1, minWidth: '25%', alignItems: 'center', gap: 4 },
  divided: { borderLeftWidth: 1, borderColor: siteColors.lighterGrey },
  figure: { fontSize: 16 },
  shimmer: { width: 64 },
});
