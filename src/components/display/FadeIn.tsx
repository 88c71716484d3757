import { type ReactNode, useLayoutEffect, useState } from 'react';
import { Animated, Platform, type StyleProp, type ViewStyle } from 'react-native';

interface FadeInProps {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
  durationMs?: number;
  /** Fades in anew when this changes; unlike a `key`, it keeps the keyboard's focus inside. */
  shows?: string;
}

/** Fades in content that is loaded after the page is shown. */
export function FadeIn({ children, style, durationMs: duration = 250, shows }: FadeInProps) {
  const [opacity] = useState(() => new Animated.Value(0));
  // biome-ignore lint/correctness/useExhaustiveDependencies: `shows` only says when
  useLayoutEffect(() => {
    opacity.setValue(0);
    Animated.timing(opacity, { toValue: 1, duration, useNativeDriver: Platform.OS !== 'web' }).start();
  }, [opacity, duration, shows]);
  return <Animated.View style={[style, { opacity }]}>{children}</Animated.View>;
}
