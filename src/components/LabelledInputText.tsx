import type { RefObject } from 'react';
import type {
  KeyboardTypeOptions,
  ReturnKeyTypeOptions,
  StyleProp,
  TextStyle,
  ViewStyle,
} from 'react-native';
import { siteColors } from '@/styles/appColors';
import { Icon } from './Icon';
import { LabelledField } from './LabelledField';
import type { InputHandle } from './QavInput';

interface LabelledInputTextProps {
  text?: string;
  onChangeText?: (text: string) => void;
  label?: string;
  labelStyle?: StyleProp<TextStyle>;
  selectabelLable?: boolean;
  textStyle?: StyleProp<TextStyle>;
  placeholder?: string;
  keyboardType?: KeyboardTypeOptions;
  returnKeyType?: ReturnKeyTypeOptions;
  returnKeyEventHandler?: () => void;
  multiline?: boolean;
  numberOfLines?: number;
  selectTextOnFocus?: boolean;
  /** Less room above and below. */
  dense?: boolean;
  focusable?: boolean;
  /** The colour of the selection. */
  cursorColor?: string;
  /** The field cannot be typed into; a tap is for `onClick`. */
  disableTouch?: boolean;
  inputRef?: RefObject<InputHandle | null>;
  onClick?: () => void;
  /** A chevron at the right end. */
  rightIcon?: boolean;
  rightIconSize?: number;
  containerStyle?: StyleProp<ViewStyle>;
  maxLength?: number;
}

/** The boxed field of the order and detail forms. */
export const LabelledInputText = ({
  text,
  disableTouch = false,
  returnKeyType = 'done',
  rightIcon = false,
  rightIconSize = 20,
  inputRef,
  ...rest
}: LabelledInputTextProps) => (
  <LabelledField
    {...rest}
    value={text}
    inputRef={inputRef}
    tapFocuses={!disableTouch}
    isReadOnly={disableTouch}
    returnKeyType={returnKeyType}
    right={
      rightIcon && (
        <Icon
          name="MaterialIcons/navigate-next"
          size={rightIconSize}
          color={siteColors.darkerGrey}
          style={{ marginRight: 8 }}
        />
      )
    }
  />
);
