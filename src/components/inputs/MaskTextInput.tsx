import type { StyleProp, TextStyle } from 'react-native';
import { inputStyles } from './inputStyles';
import { shownInPhoneMask, typedIntoPhoneMask } from './mask';
import { QavInput } from './QavInput';

interface MaskTextInputProps {
  defaultValue?: string;
  onChange: (masked: string) => void;
  /** Names the field; the text is its owner's to draw. */
  label?: string;
  inputStyle?: StyleProp<TextStyle>;
}

/** A field for a telephone number, kept as it is shown: (555) 123-4567. */
export const MaskTextInput = ({
  defaultValue = '',
  onChange,
  label = 'Phone',
  inputStyle,
}: MaskTextInputProps) => (
  <QavInput
    aria-label={label}
    value={shownInPhoneMask(defaultValue)}
    onChangeText={(text) => onChange(typedIntoPhoneMask(text, defaultValue))}
    keyboardType="numeric"
    returnKeyType="done"
    style={[inputStyles.value, inputStyle]}
  />
);
