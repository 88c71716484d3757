import { useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { siteColors } from '@/styles/appColors';
import { PressableChoice } from './PressableChoice';

interface ToggleEntry {
  id: string;
  label: string;
  selected: boolean;
  borderColor?: string;
}

interface ButtonGroupProps {
  /** From left to right; the group keeps the list that it was first given. */
  buttons: readonly ToggleEntry[];
  /** Called with the whole list after the user has chosen another entry. */
  onPress?: (buttons: ToggleEntry[]) => void;
  /** The id of the entry to select. */
  defaultSelect?: string;
  containerStyle?: StyleProp<ViewStyle>;
  /** What screen readers call the choice. */
  'aria-label'?: string;
}

/** A row of buttons of which one at most is selected, as for a yes-or-no question. */
export function ButtonGroup({
  buttons,
  onPress,
  defaultSelect = '',
  containerStyle,
  ...names
}: ButtonGroupProps) {
  const [entries] = useState(buttons);
  const [chosen, setChosen] = useState(defaultSelect);
  useEffect(() => setChosen(defaultSelect), [defaultSelect]);

  const choose = (id: string) => {
    if (id === chosen) return;
    setChosen(id);
    onPress?.(entries.map((entry) => ({ ...entry, selected: entry.id === id })));
  };
  return (
    <View {...names} role="radiogroup" style={styles.row}>
      {entries.map(({ id, label, borderColor = siteColors.lighterGrey }, index) => {
        const isChosen = id === chosen;
        return (
          <PressableChoice
            key={id}
            role="radio"
            aria-checked={isChosen}
            onPress={() => choose(id)}
            style={[
              styles.button,
              { borderColor },
              index === 0 && styles.first,
              index === entries.length - 1 && styles.last,
              isChosen && { backgroundColor: siteColors.veryLightBlue, borderColor: siteColors.blue500 },
              containerStyle,
            ]}
          >
            <PlainText selectable={false} style={styles.label}>
              {label}
            </PlainText>
          </PressableChoice>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  button: {
    flex: 1,
    alignItems: 'center',
    paddingVertical: 15,
    borderWidth: 1,
    backgroundColor: siteColors.white,
  },
  first: { borderTopLeftRadius: 10, borderBottomLeftRadius: 10 },
  last: { borderTopRightRadius: 10, borderBottomRightRadius: 10 },
  label: { color: siteColors.black, fontSize: 16 },
});
