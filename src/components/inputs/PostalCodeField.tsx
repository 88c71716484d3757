import type { StyleProp, ViewStyle } from 'react-native';
import { useAddressRules } from '@/components/hooks/useAddressRules';
import { takesPostalCode } from '@/foundation/format/postalCodes';
import { LabelledInputText } from './LabelledInputText';

interface PostalCodeFieldProps {
  text?: string;
  placeholder?: string;
  onChangeText: (text: string) => void;
  containerStyle?: StyleProp<ViewStyle>;
}

/** Takes only what can be a postal code of the company's country, under that country's caption. */
export function PostalCodeField({ text = '', onChangeText, ...rest }: PostalCodeFieldProps) {
  const { zipLabel, postalCode } = useAddressRules();
  return (
    <LabelledInputText
      {...rest}
      label={zipLabel}
      text={text}
      keyboardType={postalCode.hasLetters ? 'default' : 'numeric'}
      onChangeText={(typed) => takesPostalCode(typed, text, postalCode) && onChangeText(typed)}
    />
  );
}
