import type { StyleProp, ViewStyle } from 'react-native';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { type ButtonProps, FilledButton } from './FilledButton';

interface Props extends ButtonProps {
  text?: string;
  containerStyle?: StyleProp<ViewStyle>;
}

/** A button as large as its label and its caller's styles make it. */
export const QavButtonWithMinimumWidth = ({
  text = NOT_APPLICABLE_STRING,
  containerStyle,
  ...rest
}: Props) => (
  <FilledButton {...rest} areaStyle={containerStyle} pressedOpacity={0.3}>
    {text}
  </FilledButton>
);
