import type { StyleProp, ViewStyle } from 'react-native';
import { Theme } from '../../Assets/theme';
import { IconButton } from '../buttons/IconButton';
import { TextInputWithLabel } from './TextInputWithLabel';

interface TextBoxWithLabelProps {
  label: string;
  value: string;
  placeholder: string;
  onChangeText: (text: string) => void;
  /** With it there is a clear button. */
  onClear?: () => void;
  errorMsg?: string;
  style?: StyleProp<ViewStyle>;
}

/** A field of one line and 300 characters that does not take the focus by itself. */
export const TextBoxWithLabel = ({ onChangeText, onClear, ...field }: TextBoxWithLabelProps) => (
  <TextInputWithLabel
    {...field}
    onChange={onChangeText}
    multiline={false}
    autoFocus={false}
    maxLength={300}
    right={
      onClear && (
        <IconButton
          icon="MaterialIcons/highlight-off"
          label={`Clear ${field.label}`}
          color={Theme.ERROR_RED}
          onPress={onClear}
        />
      )
    }
  />
);
