import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { MaskTextInput } from '@/components/inputs/MaskTextInput';
import { type FieldKey, personFields } from '@/people/personForms';
import { type FormState, useEntry } from './formState';

const keyboards = { email: 'email-address', url: 'url' } as const;

interface TextEntryProps {
  state: FormState;
  field: FieldKey;
  /** In place of the field's own. */
  label?: string;
  placeholder?: string;
}

export function TextEntry({ state, field, label, placeholder }: TextEntryProps) {
  const row = personFields[field];
  const input = 'input' in row ? row.input : undefined;
  const shared = {
    label: label ?? row.label,
    placeholder,
    text: useEntry(state, field),
    onChangeText: (text: string) => state.change({ [field]: text }),
  };
  if (input === 'phone') return <MaskTextInput {...shared} />;
  if (field === 'notes')
    return (
      <LabelledInputText
        {...shared}
        dense
        multiline
        numberOfLines={3}
        returnKeyType="default"
        textStyle={{ textAlignVertical: 'top' }}
      />
    );
  return <LabelledInputText {...shared} keyboardType={input && keyboards[input]} />;
}
