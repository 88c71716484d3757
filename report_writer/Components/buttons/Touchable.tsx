import type { ComponentProps } from 'react';
import type { Pressable, StyleProp, ViewStyle } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';

export interface TouchableProps extends Omit<ComponentProps<typeof Pressable>, 'style' | 'onPress'> {
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Anything that can be pressed: a button unless `role` says otherwise, dimmed while it is held. */
export function Touchable({ role = 'button', style, ...rest }: TouchableProps) {
  return (
    <PressableChoice {...rest} role={role} style={({ pressed }) => [style, pressed && { opacity: 0.6 }]} />
  );
}
