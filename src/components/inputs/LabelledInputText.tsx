import { Icon } from '@/components/icons/Icon';
import { siteColors } from '@/styles/appColors';
import { type BoxedFieldProps, LabelledField } from './LabelledField';

interface LabelledInputTextProps extends BoxedFieldProps {
  text?: string;
  onChangeText?: (text: string) => void;
  /** The field cannot be typed into; a tap is for `onClick`. */
  disableTouch?: boolean;
  /** A chevron at the right end. */
  rightIcon?: boolean;
}

/** The boxed field of the order and detail forms. */
export const LabelledInputText = ({
  text,
  disableTouch = false,
  returnKeyType = 'done',
  rightIcon = false,
  ...rest
}: LabelledInputTextProps) => (
  <LabelledField
    {...rest}
    value={text}
    tapFocuses={!disableTouch}
    isReadOnly={disableTouch}
    returnKeyType={returnKeyType}
    right={
      rightIcon && (
        <Icon
          name="MaterialIcons/navigate-next"
          size={20}
          color={siteColors.darkerGrey}
          style={{ marginRight: 8 }}
        />
      )
    }
  />
);
