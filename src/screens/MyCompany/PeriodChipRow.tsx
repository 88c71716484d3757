import { StyleSheet, View } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { useFetched } from '@/components/hooks/useFetched';
import { QavText } from '@/components/text/QavText';
import { fetchMyCompanyAppointmentDates } from '@/figures/ownerStats';
import { holds, type PeriodChip, type PeriodChips } from '@/figures/periods';
import { CUSTOM_PICKER_SUMMARY } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface PeriodChipRowProps {
  parts: PeriodChips;
  selected: PeriodChip;
  onSelect: (chip: PeriodChip) => void;
}

/** The parts of a period, with a dot under each that holds appointments. A failed request leaves the dots out. */
export function PeriodChipRow({ parts: { chips, span }, selected, onSelect }: PeriodChipRowProps) {
  const { answer: days = [] } = useFetched(fetchMyCompanyAppointmentDates, span);
  return (
    <View role="radiogroup" style={styles.row}>
      {chips.map((chip) => {
        const isSelected = chip.first === selected.first;
        return (
          <PressableChoice
            key={chip.first}
            role="radio"
            aria-label={chip.caption || chip.label}
            aria-checked={isSelected}
            onPress={() => onSelect(chip)}
            style={styles.column}
          >
            <View style={[styles.chip, isSelected && styles.selected]}>
              <QavText
                type={CUSTOM_PICKER_SUMMARY}
                selectable={false}
                style={[styles.text, isSelected && styles.white]}
              >
                {chip.label}
              </QavText>
            </View>
            <View style={[styles.dot, days.some((day) => holds(chip, day)) && styles.marked]} />
          </PressableChoice>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 2 },
  column: { flex: 1, alignItems: 'center', gap: 4 },
  chip: { width: '100%', maxWidth: 110, paddingVertical: 8, borderRadius: 18 },
  selected: { backgroundColor: siteColors.blue500 },
  text: { textAlign: 'center' },
  white: { color: siteColors.white },
  dot: { width: 6, height: 6, borderRadius: 3 },
  marked: { backgroundColor: siteColors.mediumGrey },
});
