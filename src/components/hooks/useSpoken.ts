import { useEffect } from 'react';
import { AccessibilityInfo, Platform } from 'react-native';

/**
 * Has VoiceOver read a message that shows by itself; `SpokenBox` does so on every system. Elsewhere `aria-live` does
 * that; iOS has nothing like it, and an open sheet hides what lies outside it from VoiceOver.
 */
export function useSpoken(message: string | undefined) {
  useEffect(() => {
    if (message && Platform.OS === 'ios')
      AccessibilityInfo.announceForAccessibilityWithOptions(message, { queue: true });
  }, [message]);
}
