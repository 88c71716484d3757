import { useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet } from 'react-native';
import { Theme } from '../../Assets/theme';

/**
 * The pulsing background of a card that was just copied. Draw it as the card's first child while the card should
 * blink.
 */
export function Blink() {
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const fade = (toValue: number) =>
      Animated.timing(opacity, { toValue, duration: 1000, useNativeDriver: Platform.OS !== 'web' });
    const pulse = Animated.loop(Animated.sequence([fade(1), fade(0)]), { iterations: 2 });
    pulse.start();
    return () => pulse.stop();
  }, [opacity]);
  return <Animated.View testID="blink" style={[StyleSheet.absoluteFill, styles.ground, { opacity }]} />;
}

const styles = StyleSheet.create({
  ground: { pointerEvents: 'none', backgroundColor: Theme.PERCENTAGE_BLUE },
});
