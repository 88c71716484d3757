import type { ComponentProps } from 'react';
import { type KeyDownEvent, Platform, Pressable } from 'react-native';

type PressableChoiceProps = Omit<ComponentProps<typeof Pressable>, 'onPress'> & { onPress?: () => void };

/**
 * A check box, radio button, switch or option. In the browser a plain `Pressable` takes the space bar only with the
 * role `button`.
 */
export function PressableChoice({ onPress, ...rest }: PressableChoiceProps) {
  const pressWithSpace = (event: KeyDownEvent) => {
    if (event.nativeEvent.key !== ' ' || event.target !== event.currentTarget) return;
    event.preventDefault();
    if (!rest.disabled) onPress?.();
  };
  return (
    <Pressable
      {...(Platform.OS === 'web' && rest.role !== 'button' && { onKeyDown: pressWithSpace })}
      {...rest}
      onPress={() => onPress?.()}
    />
  );
}
