import { SvgIcon } from '@/components/icons/SvgIcon';
import { type BoxedFieldProps, LabelledField } from './LabelledField';
import { applyMask, type Mask } from './mask';

interface CustomMaskInputTextProps extends BoxedFieldProps {
  text?: string;
  mask?: Mask;
  /** Called with what was typed, without the mask's own characters. */
  onChangeText: (raw: string) => void;
  /** Taps on the field are taps on the box. */
  disableTouch?: boolean;
  /** An SVG document at the right end of the box. */
  rightSVG?: string;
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
