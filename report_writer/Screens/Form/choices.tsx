/*
 * Draws the elements that are answered by choosing: a plain checkbox, a box that opens over
 * further elements, and a radio group. Each reads its value from the document and keeps no copy,
 * so a change that arrives from elsewhere shows at once. The plain box and the radio group store a
 * single value, while the expanding box uses an edit of its own.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import { CheckBox } from '../../Components/inputs/CheckBox';
import { listOf } from '../../document/find';
import { setExpandingBox } from '../../document/forms/values';
import { saveTypedTexts, useForm, useFormEdit, useValue, type WidgetProps } from './formContext';

/**
 * `store` is the click handler itself, so whatever `CheckBox` hands over is what gets stored.
 */
export function PDFCheckbox({ element, depthLevel }: WidgetProps) {
  const [value, store] = useValue(element);
  const isOn = Boolean(value);
  return (
    <CheckBox
      name={element.label}
      checked={isOn}
      onItemClick={store}
      customStyle={styles.row}
      customStyleText={[styles.label, isOn && depthLevel > 0 && styles.chosen]}
    />
  );
}

export function ExpandingBox({ element, depthLevel }: WidgetProps) {
  const form = useForm();
  const edit = useFormEdit();
  const isOn = Boolean(useValue(element)[0]);
  // Closing a box keeps the texts inside it and marks them as not printed. With "Mud tubes" typed
  // and the box then unticked, the save stores the text first, and the edit that follows leaves it
  // with `show_in_pdf` 0.
  const toggle = (next: boolean) => {
    // Before the edit: a typed text inside a box that closes would otherwise get no `show_in_pdf` and be printed.
    saveTypedTexts(form);
    void edit(setExpandingBox(form.at.template, element, next));
  };
  return (
    <CheckBox
      name={element.label}
      checked={isOn}
      aria-expanded={isOn}
      onItemClick={toggle}
      customStyle={styles.row}
      customStyleText={[styles.label, depthLevel === 0 ? styles.large : isOn && styles.chosen]}
    />
  );
}

export function PDFRadio({ element }: WidgetProps) {
  // An option is stored as it stands and compared strictly: 3 is chosen by a stored 3, not by '3'.
  // Two options that read the same both show as chosen.
  const [value, store] = useValue(element);
  // Keeps plain values only. `typeof null` is 'object' too, so 'Yes', null, 3 and an object leave
  // 'Yes' and 3. Null is therefore free to mean that nothing is chosen.
  const options = listOf<unknown>(element.elements).filter((option) => typeof option !== 'object');
  // The link that clears the choice shows only while the value is truthy, and it stores null,
  // which matches no option.
  return (
    <View style={styles.group}>
      <PlainText style={styles.label}>{element.label}</PlainText>
      <View role="radiogroup" aria-label={element.label}>
        {options.map((option, index) => (
          <Touchable
            // biome-ignore lint/suspicious/noArrayIndexKey: options never move, and two may read the same
            key={index}
            role="radio"
            aria-checked={option === value}
            onPress={() => store(option)}
            style={styles.row}
          >
            <Icon
              name={option === value ? 'Ionicons/radio-button-on' : 'Ionicons/radio-button-off'}
              color={option === value ? Theme.SECONDARY_BLUE : Theme.GREY}
            />
            <PlainText style={[styles.option, option === value && styles.chosen]}>{String(option)}</PlainText>
          </Touchable>
        ))}
      </View>
      {value ? (
        <Touchable onPress={() => store(null)} style={styles.clear}>
          <PlainText style={styles.link}>Clear Slection</PlainText>
        </Touchable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  label: { fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.MODERATE_BLACK },
  large: { fontSize: 18 },
  chosen: { color: Theme.SECONDARY_BLUE },
  group: { paddingTop: 8 },
  option: { flexShrink: 1, fontSize: 16, textTransform: 'capitalize', color: Theme.BLACK },
  clear: { minHeight: 36, alignSelf: 'flex-start', justifyContent: 'center' },
  link: { fontSize: 14, textDecorationLine: 'underline', color: Theme.DISABLED },
});
