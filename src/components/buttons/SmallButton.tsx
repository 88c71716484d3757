import type { ComponentProps, ReactNode } from 'react';
import { type Insets, Platform, Pressable, View } from 'react-native';
import { DEFAULT_ICON_HIT_SLOP } from '@/foundation/constants/appConstants';

interface SmallButtonProps extends Omit<ComponentProps<typeof Pressable>, 'children' | 'hitSlop'> {
  /**
   * How far around the button presses count. Set less on a side with another button, or it takes that one's presses.
   */
  hitSlop?: Insets;
  children: ReactNode;
}

/** A button smaller than a finger. Around it is a margin for presses, which takes no room on the page. */
export const SmallButton = ({ hitSlop, children, ...rest }: SmallButtonProps) => {
  const margin = { ...DEFAULT_ICON_HIT_SLOP, ...hitSlop };
  return (
    <Pressable role="button" hitSlop={margin} {...rest}>
      {/* react-native-web ignores `hitSlop` */}
      {Platform.OS === 'web' && (
        <View
          style={{
            position: 'absolute',
            top: -margin.top,
            right: -margin.right,
            bottom: -margin.bottom,
            left: -margin.left,
          }}
        />
      )}
      {children}
    </Pressable>
  );
};
