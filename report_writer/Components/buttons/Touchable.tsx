import {
  type KeyDownEvent,
  Platform,
  Pressable,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

export interface TouchableProps extends Omit<PressableProps, 'style' | 'onPress'> {
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Anything that can be pressed: a button unless `role` says otherwise, dimmed while it is held. */
export function Touchable({ role = 'button', style, onPress, ...rest }: TouchableProps) {
  // The browser presses only buttons with the space bar, not check boxes, switches and options.
  const pressWithSpace = (event: KeyDownEvent) => {
    if (event.nativeEvent.key !== ' ' || event.target !== event.currentTarget) return;
    event.preventDefault();
    if (!rest.disabled) onPress?.();
  };
  return (
    <Pressable
      {...(Platform.OS === 'web' && role !== 'button' && { onKeyDown: pressWithSpace })}
      {...rest}
      role={role}
      onPress={() => onPress?.()}
      style={({ pressed }) => [style, pressed && { opacity: 0.6 }]}
    />
  );
}
