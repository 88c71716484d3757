import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { inputStyles } from '@/components/inputs/inputStyles';
import { QavInput, type QavInputProps } from '@/components/inputs/QavInput';
import { Fonts, Theme } from '../../Assets/theme';
import { ElementTypes } from '../../document/forms/elements';
import { ANY_TEXT, NUMBER_TEXT, type TextRule, YEAR_LENGTH, YEAR_TEXT } from '../../document/forms/inputs';
import type { PDFElementSpec } from '../../document/types';
import { FieldFrame } from './FieldFrame';
import { useForm, useValue, type WidgetProps } from './formContext';

const FIELDS: Record<string, QavInputProps & { rule: TextRule }> = {
  [ElementTypes.InputMultiline]: { rule: ANY_TEXT, multiline: true, textAlignVertical: 'top' },
  [ElementTypes.InputNumber]: { rule: NUMBER_TEXT, keyboardType: 'decimal-pad', placeholder: '######' },
  [ElementTypes.InputYear]: {
    rule: YEAR_TEXT,
    keyboardType: 'numeric',
    placeholder: 'YYYY',
    maxLength: YEAR_LENGTH,
  },
};

/** A field for a text, a number or a year. */
export function PDFInputBox({ element }: WidgetProps) {
  const { rule, ...kind } = FIELDS[element.type] ?? { rule: ANY_TEXT };
  const { text, type, save } = useTypedText(element, rule);
  const [isFocused, setFocused] = useState(false);
  return (
    <FieldFrame label={element.label} isFocused={isFocused}>
      <QavInput
        {...kind}
        aria-label={element.label}
        autoComplete="off"
        placeholderTextColor={Theme.DISABLED}
        value={text}
        onChangeText={type}
        onFocus={() => setFocused(true)}
        onBlur={() => {
          setFocused(false);
          save();
        }}
        style={[inputStyles.bare, styles.input, kind.multiline && styles.area]}
      />
    </FieldFrame>
  );
}

/** Shows the stored value until something is typed. Only a typed text is written, and only a finished one. */
function useTypedText(element: PDFElementSpec, rule: TextRule) {
  const { fields } = useForm();
  const [value, store] = useValue(element);
  const [typed, setTyped] = useState<string>();
  // A ref, since `save` can run several times before the next drawing: at the blur, at the removal and by
  // `saveTypedTexts`.
  const unsaved = useRef<string>(undefined);
  const hold = (text: string | undefined) => {
    unsaved.current = text;
    setTyped(text);
  };
  const save = () => {
    const text = unsaved.current;
    if (text === undefined) return;
    if (rule.stores(text)) store(text);
    hold(undefined);
  };

  const saveNewest = useEffectEvent(save);
  useEffect(() => {
    const saveField = () => saveNewest();
    fields.add(saveField);
    return () => {
      fields.delete(saveField);
      // A browser sends no blur for a field that is removed.
      saveField();
    };
  }, [fields]);

  return { text: typed ?? String(value ?? ''), type: (text: string) => rule.takes(text) && hold(text), save };
}

const styles = StyleSheet.create({
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: 10,
    fontFamily: Fonts.Regular,
    fontSize: 16,
    color: Theme.BLACK,
  },
  area: { height: 98, paddingVertical: 8 },
});
