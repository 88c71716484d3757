import type { ReactNode, RefObject } from 'react';
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import type { InputHandle } from './QavInput';
import { useTapToFocus } from './useTapToFocus';

interface FieldBoxProps {
  children: ReactNode;
  /** The field that a tap on the box focuses. */
  inputRef?: RefObject<InputHandle | null>;
  onClick?: () => void;
  /** The name of a box that is pressed instead of typed into. */
  buttonLabel?: string;
  style?: StyleProp<ViewStyle>;
}

/** The box around a field. A tap anywhere on it counts. */
export function FieldBox({ children, inputRef, onClick, buttonLabel, style }: FieldBoxProps) {
  const focusInput = useTapToFocus(inputRef);
  const tap = () => {
    if (inputRef) focusInput();
    onClick?.();
  };
  if (buttonLabel !== undefined) {
    return (
      <Pressable role="button" aria-label={buttonLabel} onPress={tap} style={style}>
        {children}
      </Pressable>
    );
  }
  // not a Pressable: the keyboard should stop at the field only
  return (
    <View onStartShouldSetResponder={() => true} onResponderRelease={tap} style={style}>
      {children}
    </View>
  );
}
