/*
 * Wraps the content and calls `onInteraction` for touches on its view, for the app becoming active
 * and, on the web, for document events.
 */
import { type ReactNode, useEffect } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { device } from '@/platform/device';

const BROWSER_EVENTS = ['pointerdown', 'keydown', 'wheel'];

/** Reports every touch, in the browser also mouse and keys, and each return to the foreground. */
export function GlobalTouchWrapper({
  onInteraction,
  children,
}: {
  /**
   * Pass a stable function: a new one makes both effects subscribe again.
   */
  onInteraction: () => void;
  children: ReactNode;
}) {
  useEffect(() => device.onActive((isActive) => isActive && onInteraction()), [onInteraction]);
  useEffect(() => {
    if (Platform.OS !== 'web') return;
    // Capturing on the document comes before the handlers of inner elements, so their
    // `stopPropagation` cannot hide an event.
    for (const name of BROWSER_EVENTS)
      document.addEventListener(name, onInteraction, { capture: true, passive: true });
    return () => {
      // The browser matches listeners by `capture`, not by `passive`.
      for (const name of BROWSER_EVENTS) document.removeEventListener(name, onInteraction, { capture: true });
    };
  }, [onInteraction]);
  return (
    <View style={styles.fill} onTouchStart={onInteraction}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
