import type { RefObject } from 'react';
import type {
  KeyboardTypeOptions,
  ReturnKeyTypeOptions,
  StyleProp,
  TextStyle,
  ViewStyle,
} from 'react-native';
import { LabelledField } from './LabelledField';
import { applyMask, type Mask } from './mask';
import type { InputHandle } from './QavInput';
import { SvgIcon } from './SvgIcon';

interface CustomMaskInputTextProps {
  label?: string;
  text?: string;
  mask?: Mask;
  /** Called with what was typed, without the mask's own characters. */
  onChangeText: (raw: string) => void;
  inputRef?: RefObject<InputHandle | null>;
  onClick?: () => void;
  /** Taps on the field are taps on the box. */
  disableTouch?: boolean;
  placeholder?: string;
  keyboardType?: KeyboardTypeOptions;
  returnKeyType?: ReturnKeyTypeOptions;
  returnKeyEventHandler?: () => void;
  maxLength?: number;
  selectTextOnFocus?: boolean;
  multiline?: boolean;
  numberOfLines?: number;
  cursorColor?: string;
  /** An SVG document at the right end of the box. */
  rightSVG?: string;
  containerStyle?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** A boxed field that shows its value through a mask. */
export const CustomMaskInputText = ({
  text = '',
  mask,
  onChangeText,
  disableTouch = false,
  rightSVG,
  textStyle,
  ...rest
}: CustomMaskInputTextProps) => (
  <LabelledField
    {...rest}
    value={applyMask(text, mask).masked}
    onChangeText={(typed) => onChangeText(applyMask(typed, mask).raw)}
    tapFocuses
    isReadOnly={false}
    textStyle={[disableTouch && { pointerEvents: 'none' }, textStyle]}
    right={rightSVG && <SvgIcon xml={rightSVG} />}
  />
);
