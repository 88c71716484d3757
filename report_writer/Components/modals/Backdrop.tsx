import { Platform, StyleSheet, View, type ViewProps } from 'react-native';

// The browser sends a click after the end of a touch. Whoever closes before that lets it press what lay beneath.
const pressed = (onPress: (() => void) | undefined): ViewProps =>
  Platform.OS === 'web'
    ? { onClick: onPress }
    : { onStartShouldSetResponder: () => true, onResponderRelease: onPress };

/**
 * Fills an overlay behind its content. Keyboard and screen reader pass it over: they have the back key. It is no
 * `Pressable`, since that would take the focus when the overlay opens.
 */
export const Backdrop = ({ color, onPress }: { color?: string; onPress?: () => void }) => (
  <View
    {...pressed(onPress)}
    aria-hidden
    testID="backdrop"
    style={[StyleSheet.absoluteFill, { backgroundColor: color }]}
  />
);
