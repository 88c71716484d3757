import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, Platform, StyleSheet } from 'react-native';
import { ToastBox } from './ToastBox';

interface ToastNotificationProps {
  visible: boolean;
  message: string;
  /** In milliseconds. */
  duration?: number;
  /** Called when the toast has disappeared. It must clear `visible`. */
  onHide?: () => void;
}

/** A short message near the bottom of the screen that leaves by itself. */
export function ToastNotification({ visible, message, duration = 2500, onHide }: ToastNotificationProps) {
  const [offset] = useState(() => new Animated.Value(-100));
  const [opacity] = useState(() => new Animated.Value(0));
  const tellHidden = useEffectEvent(() => onHide?.());

  useEffect(() => {
    const move = (toOffset: number, toOpacity: number, then?: () => void) => {
      const motion = { duration: 300, useNativeDriver: Platform.OS !== 'web' };
      Animated.parallel([
        Animated.timing(offset, { ...motion, toValue: toOffset }),
        Animated.timing(opacity, { ...motion, toValue: toOpacity }),
      ]).start(({ finished }) => {
        // Not finished: the toast was shown again meanwhile.
        if (finished) then?.();
      });
    };
    if (!visible) {
      offset.setValue(-100);
      opacity.setValue(0);
      return;
    }
    move(0, 1);
    const timer = setTimeout(() => move(-100, 0, tellHidden), duration);
    return () => clearTimeout(timer);
  }, [visible, duration, offset, opacity]);

  if (!visible) return null;
  return (
    <Animated.View style={[styles.position, { opacity, transform: [{ translateY: offset }] }]}>
      <ToastBox message={message} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  position: { position: 'absolute', zIndex: 9999, bottom: 80, left: 20, right: 20, pointerEvents: 'none' },
});
