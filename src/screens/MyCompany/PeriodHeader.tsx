import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { SelectList } from '@/components/inputs/SelectField';
import { QavText } from '@/components/text/QavText';
import { asPeriod, type Period, periods } from '@/figures/periods';
import { LABEL_BODY, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';

interface PeriodHeaderProps {
  period: Period;
  /** Called only when another period than the current one is chosen. */
  onChange: (period: Period) => void;
  /** What the dropdown says; the period's label unless given. */
  text?: string;
  caption?: string;
}

const items = Object.entries(periods).map(([value, { label }]) => ({ value, label }));

/** The period's dropdown, and what the period stands for. */
export function PeriodHeader({ period, onChange, text, caption }: PeriodHeaderProps) {
  const [isOpen, setOpen] = useState(false);
  const shown = text ?? periods[period].label;
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={`Period, ${shown}`}
        onPress={() => setOpen(true)}
        style={styles.dropdown}
      >
        <QavText type={SUB_TITLE_SEMI_BOLD} selectable={false}>
          {shown}
        </QavText>
        <Icon name="MaterialIcons/expand-more" />
      </Pressable>
      <QavText type={LABEL_BODY} style={styles.caption}>
        {caption}
      </QavText>
      <SelectList
        label="Period"
        items={items}
        value={period}
        onValueChange={(value) => value !== period && onChange(asPeriod(value))}
        isOpen={isOpen}
        onClose={() => setOpen(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingVertical: 4 },
  dropdown: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 44 },
  caption: { flex: 1, textAlign: 'right' },
});
