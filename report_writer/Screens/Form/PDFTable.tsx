/*
 * Draws a table element as two grids side by side, one that stays in place and one that scrolls
 * sideways. Both get the same rows, worked out from the element, and each takes its own side of
 * them. What stands inside a cell is left to `PDFTableElement`.
 */
import { useMemo } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { DRAWN_TABLE, type TableRow, tableData } from '../../document/forms/table';
import { useValue, type WidgetProps } from './formContext';
import { PDFTableElement } from './PDFTableElement';
import { useMouseScroll } from './useMouseScroll';

/**
 * Only an element whose `merge_id` equals `DRAWN_TABLE` gets the grids; another one shows just its
 * label. Below the top level, the label turns blue once the element has a value.
 */
export function PDFTable({ element, depthLevel }: WidgetProps) {
  const [value] = useValue(element);
  // Depends on the element alone. A tick is stored among the form's values, so it gives no reason
  // to work out the rows again.
  const rows = useMemo(() => tableData(element), [element]);
  const scrolled = useMouseScroll();
  return (
    <View role="group" aria-label={element.label} style={styles.table}>
      <PlainText style={[styles.label, depthLevel === 0 ? styles.large : Boolean(value) && styles.chosen]}>
        {element.label}
      </PlainText>
      {element.merge_id === DRAWN_TABLE && (
        <View style={styles.grids}>
          <View style={styles.fixed}>
            <Grid rows={rows} side="fixed" />
          </View>
          <ScrollView ref={scrolled} horizontal persistentScrollbar keyboardShouldPersistTaps="handled">
            <Grid rows={rows} side="scrolled" />
          </ScrollView>
        </View>
      )}
    </View>
  );
}

/**
 * Both sides take the height from the row, which keeps the two halves of a row level with each
 * other.
 */
const Grid = ({ rows, side }: { rows: TableRow[]; side: 'fixed' | 'scrolled' }) => (
  <View style={styles.grid}>
    {rows.map((row) => (
      <View key={row.row} style={[styles.row, { height: row.height }]}>
        {row[side].map(({ cell, index, width, name }) => (
          <View key={index} style={[styles.cell, row.isHeading && styles.heading, { width }]}>
            <PDFTableElement cell={cell} name={name} />
          </View>
        ))}
      </View>
    ))}
  </View>
);

/**
 * Cells draw only their right and bottom lines; the grid adds the top and the fixed side the left,
 * so neighbours share one line.
 */
const LINE = 0.7;

const styles = StyleSheet.create({
  table: { paddingVertical: 8, gap: 8 },
  label: { fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.MODERATE_BLACK },
  large: { fontSize: 18 },
  chosen: { color: Theme.SECONDARY_BLUE },
  grids: { flexDirection: 'row', alignItems: 'flex-start' },
  fixed: { borderLeftWidth: LINE, borderColor: Theme.CheckGray },
  grid: { borderTopWidth: LINE, borderColor: Theme.CheckGray },
  row: { flexDirection: 'row' },
  cell: {
    justifyContent: 'center',
    borderRightWidth: LINE,
    borderBottomWidth: LINE,
    borderColor: Theme.CheckGray,
  },
  heading: { backgroundColor: Theme.DEFAULT_GREY },
});
