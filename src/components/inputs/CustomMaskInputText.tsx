import { type BoxedFieldProps, LabelledField } from './LabelledField';
import { applyMask, type Mask } from './mask';

interface CustomMaskInputTextProps extends BoxedFieldProps {
  text?: string;
  mask?: Mask;
  /** Called with what was typed, without the mask's own characters. */
  onChangeText: (raw: string) => void;
}

/** A boxed field that shows its value through a mask. */
export const CustomMaskInputText = ({ text = '', mask, onChangeText, ...rest }: CustomMaskInputTextProps) => (
  <LabelledField
    {...rest}
    value={applyMask(text, mask).masked}
    onChangeText={(typed) => onChangeText(applyMask(typed, mask).raw)}
    tapFocuses
    isReadOnly={false}
  />
);
