import type { StyleProp, ViewStyle } from 'react-native';
import { LabelledInputText } from './LabelledInputText';
import { shownInPhoneMask, typedIntoPhoneMask } from './mask';

interface MaskTextInputProps {
  label: string;
  text?: string;
  placeholder?: string;
  /** Called with the number as it is shown: (555) 123-4567. */
  onChangeText: (masked: string) => void;
  containerStyle?: StyleProp<ViewStyle>;
}

/** The boxed field for a telephone number. */
export function MaskTextInput({ text = '', onChangeText, ...rest }: MaskTextInputProps) {
  return (
    <LabelledInputText
      {...rest}
      text={shownInPhoneMask(text)}
      keyboardType="numeric"
      onChangeText={(typed) => onChangeText(typedIntoPhoneMask(typed, text))}
    />
  );
}
